import i18next from 'i18next'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { Badge } from '../../../ui/badge'
import { dateText } from '../../../ui/formats'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { TrackingNumber } from '../../../ui/tracking_number'
import { ValueRow } from '../../../ui/value_row'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import { coinsText } from '../coins_text'
import type { CoinTransaction } from './coin_transaction'

export function CoinTransactionCard({ transaction }: { readonly transaction: CoinTransaction }) {
  const { kind, title, createdAt, amount } = transaction
  const isGoods = kind === 'goods'
  return (
    <View style={styles.card}>
      <View style={styles.row}>
        {isGoods && <NetworkImage url={transaction.picture} width={56} height={56} borderRadius={radius.s} />}
        <View style={styles.texts}>
          {/* The title of earned coins can end with the name of a friend. */}
          <Text>{kind === 'earned' ? breakOnlyAtSpaces(title) : title}</Text>
          <Text kind="footnote" color="textSoft">
            {dateText(createdAt, 'dd MMM yy HH:mm')}
          </Text>
        </View>
        <View style={styles.end}>
          <Text kind="button" color={kind === 'coupon' || isGoods ? 'danger' : 'primary'}>
            {`${signs[kind]}${coinsText(amount)}`}
          </Text>
          {'outcome' in transaction && <Outcome outcome={transaction.outcome} />}
        </View>
      </View>
      {isGoods && <Parcel {...transaction} />}
    </View>
  )
}

const signs = { earned: '+', spent: '', coupon: '', goods: '-' } as const

function Outcome({ outcome }: Pick<CoinTransaction & { readonly kind: 'coupon' }, 'outcome'>) {
  const { t } = useTranslation()
  return (
    <Badge
      text={t(`velmorCoinsHistoryPage.${outcome}`)}
      {...(outcome !== 'successful' && { textColor: colors.danger, backgroundColor: '#FDEBED' })}
    />
  )
}

type ParcelProps = Pick<CoinTransaction & { readonly kind: 'goods' }, 'orderHash' | 'shippingStatus' | 'trackingNumber'>

function Parcel({ orderHash, shippingStatus, trackingNumber }: ParcelProps) {
  const { t } = useTranslation()
  const delivery = t('marketplacePaymentHistoryPage.trackingNo')
  return (
    <View style={styles.parcel}>
      <ValueRow label={t('marketplacePaymentHistoryPage.orderNumber')} value={orderHash} />
      {trackingNumber ? (
        <TrackingNumber
          number={trackingNumber}
          carrier={
            <Text kind="subheadline" color="textSoft" style={styles.delivery}>
              {delivery}
            </Text>
          }
        />
      ) : (
        shippingStatus && <ValueRow label={delivery} value={statusText(shippingStatus)} />
      )}
    </View>
  )
}

/** Returns a general text if the app does not know the status. */
function statusText(status: string): string {
  const texts = 'marketplacePaymentHistoryPage.orderStatus'
  return i18next.t([`${texts}.${status as 'SHIPPED'}`, `${texts}.other`])
}

const styles = StyleSheet.create({
  card: { gap: 12, padding: space.m, borderRadius: 16, backgroundColor: colors.surface },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  texts: { flex: 1 },
  end: { alignItems: 'flex-end', gap: space.xs },
  delivery: { flexGrow: 1, flexShrink: 0 },
  parcel: { gap: space.xs, paddingTop: 12, borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
})
