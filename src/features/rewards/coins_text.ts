import i18next from 'i18next'
import { numberFormat } from '../../core/number_format'

export const coinsText = (amount: number): string =>
  i18next.t('velmorCoinsRedeem.coins', { coins: numberFormat(amount) })
