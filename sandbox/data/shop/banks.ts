/*
 * Lists the banks that offer installments, with the terms of each, and the smallest amount in baht
 * for paying that way.
 */
import { localized } from '../localized'

export const banks = [
  bank(
    'installment_chaophraya',
    'chao-phraya',
    localized('Chao Phraya Bank', 'ธนาคารเจ้าพระยา', '昭披耶銀行'),
    [3, 4, 6, 10],
  ),
  bank('installment_lotus', 'siam-lotus', localized('Siam Lotus Bank', 'ธนาคารสยามโลตัส', '暹羅蓮花銀行'), [3, 6, 10]),
  bank('installment_andaman', 'andaman', localized('Andaman Card', 'บัตรอันดามัน', '安達曼信用卡'), [4, 6, 10]),
  bank('installment_doisuthep', 'doi-suthep', localized('Doi Suthep Credit', 'ดอยสุเทพ เครดิต', '素帖山信貸'), [3, 6]),
]

/**
 * The logo is a bare file name: andaman becomes /cdn/banks/andaman.svg. It is separate from
 * sourceType, which is kept unchanged.
 */
function bank(
  sourceType: string,
  logo: string,
  cardName: ReturnType<typeof localized>,
  installmentTermsLength: readonly number[],
) {
  return { sourceType, logo: `/cdn/banks/${logo}.svg`, cardName, installmentTermsLength }
}

export const minInstallmentBaht = 3_000
