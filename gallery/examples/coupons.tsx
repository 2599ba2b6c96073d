import { type ReactNode, useState } from 'react'
import { View } from 'react-native'
import { readBody } from '../../src/api/reply'
import { type CouponStatus, couponData } from '../../src/api/shop/coupon'
import { CouponContent } from '../../src/features/shop/coupon/coupon_content'
import {
  confirmRedeem,
  showCouponAddedSuccessfully,
  showCouponSucceed,
} from '../../src/features/shop/coupon/coupon_dialogs'
import { CouponItem } from '../../src/features/shop/coupon/coupon_item'
import { CouponLabel, NewCouponLabel } from '../../src/features/shop/coupon/coupon_label'
import { DiscountCodeItem } from '../../src/features/shop/discount_code/discount_code_item'
import { MarketplaceDiscountCodeBloc } from '../../src/features/shop/discount_code/marketplace_discount_code_bloc'
import { build } from '../../src/session/build_settings'
import { space } from '../../src/ui/theme'
import { Opened } from '../opened'

const MINUTE = 60 * 1000
const HOUR = 60 * MINUTE

const isoDateIn = (milliseconds: number) => new Date(Date.now() + milliseconds).toISOString()

const pictureUrl = (name: string) => new URL(`/cdn/coupons/${name}.svg`, build().VIDEO_PICTURES_URL).href

const latte = {
  couponType: 'DEFAULT',
  couponId: 1,
  memberProfileCouponId: 1,
  couponCode: 'LATTE',
  detail: {
    shortName: 'A free latte ลาเต้ฟรี 免費咖啡',
    shortDescription: 'Any latte on the menu, hot or iced, the way your DNA likes it best. ร้อนหรือเย็นเลือกได้ตามใจคุณ',
    thumbnail: pictureUrl('coffee-small'),
    label: { color: '29BCB2', text: 'At the counter ที่ร้าน' },
  },
  status: 'CLAIMED',
  couponExpiredAt: isoDateIn(90 * 24 * HOUR),
  metadata: { redeem: { expiredInMins: 15 } },
}

const List = ({ children }: { readonly children: ReactNode }) => (
  <View style={{ padding: space.m, gap: space.m }}>{children}</View>
)

const noop = () => {}

function Items({ changes }: { readonly changes: readonly (() => object)[] }) {
  const [coupons] = useState(() => changes.map((change, couponId) => readCoupon({ ...latte, couponId, ...change() })))
  return (
    <List>
      {coupons.map((coupon) => (
        <CouponItem key={coupon.couponId} coupon={coupon} onPress={noop} onClaim={noop} onUse={noop} />
      ))}
    </List>
  )
}

const readCoupon = readBody(couponData)

const withStatus = (status: CouponStatus) => () => ({ status })

export const Coupons = () => (
  <Items
    changes={[
      withStatus('CLAIMABLE'),
      withStatus('CLAIMED'),
      () => ({ couponExpiredAt: isoDateIn(30 * MINUTE + 1) }),
      () => ({ couponExpiredAt: isoDateIn(2 * HOUR + 1) }),
      () => ({ status: 'REDEEMED', profileCouponExpiredAt: isoDateIn(75 * MINUTE + 5000) }),
      () => ({
        couponType: 'DISCOUNT_CODE',
        detail: { ...latte.detail, label: null, thumbnail: null },
      }),
    ]}
  />
)

export const PastCoupons = () => (
  <Items
    changes={[
      withStatus('FULLY_CLAIMED'),
      withStatus('FULLY_REDEEMED'),
      () => ({ status: 'EXPIRED', couponExpiredAt: isoDateIn(-HOUR) }),
      () => ({ status: 'REDEEMED', profileCouponExpiredAt: isoDateIn(-HOUR) }),
      () => ({ status: 'COMPLETED', user: { completedAt: isoDateIn(-HOUR) } }),
      () => ({ status: 'COMPLETED', user: { completedAt: isoDateIn(-HOUR) }, couponExpiredAt: isoDateIn(-HOUR) }),
    ]}
  />
)

export const Labels = () => (
  <List>
    {['29BCB2', 'F6851F', '9C27B0', 'FF0000', null].map((color) => [
      <CouponLabel key={`${color}1`} label={{ color, text: 'Discount ส่วนลด 折扣' }} />,
      <NewCouponLabel key={`${color}2`} label={{ color, text: 'Discount ส่วนลด 折扣' }} />,
    ])}
  </List>
)

const longCoupon = readCoupon({
  ...latte,
  status: 'REDEEMED',
  profileCouponExpiredAt: isoDateIn(100 * HOUR),
  detail: {
    ...latte.detail,
    fullName: 'One large latte, cappuccino or flat white of your choice for you and a friend ลาเต้แก้วใหญ่ 免費鮮奶咖啡',
    images: [pictureUrl('coffee'), pictureUrl('coffee-in-use')],
    partnerBranch: 'Korva Ari, Thonglor, Sathorn, Silom, Phrom Phong, Ekkamai and at the airport (before the gates)',
    description: latte.detail.shortDescription,
    conditions: [
      'Once for each person.',
      'ใช้ร่วมกับส่วนลดอื่นไม่ได้',
      '每人限用一次，不可與其他優惠同時使用，亦不可兌換現金。',
    ],
  },
})

export const Details = () => <CouponContent coupon={longCoupon} onCountDownEnd={noop} />

export const ConfirmRedeem = () => <Opened by={() => confirmRedeem(readCoupon(latte))} />
export const CouponAdded = () => <Opened by={showCouponAddedSuccessfully} />
export const CouponUsed = () => <Opened by={() => showCouponSucceed('KO-7001-488')} />

export function Discounts() {
  const [bloc] = useState(() => new MarketplaceDiscountCodeBloc())
  const discount = { memberProfileCouponId: 1, discount: 120, discountCode: 'LATTE', expiredAt: null, currency: 'THB' }
  const reason = 'Add products for 110 THB more. ซื้อเพิ่มอีก 110 บาท 再購買 110 THB 即可使用。'
  const warning = { en: reason, th: reason, hk: reason }
  const detail = { ...latte.detail, discountDescription: '-1,250 THB' }
  return (
    <List>
      {[true, true, false, false].map((isValid, index) => (
        <DiscountCodeItem
          // biome-ignore lint/suspicious/noArrayIndexKey: the order never changes
          key={index}
          bloc={bloc}
          coupon={readCoupon({ ...latte, detail, couponExpiredAt: isoDateIn((index + 1) * 13 * HOUR) })}
          discount={{ ...discount, isValid, warningMessage: index === 2 ? warning : null }}
        />
      ))}
    </List>
  )
}
