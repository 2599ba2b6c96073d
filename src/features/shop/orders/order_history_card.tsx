import i18next from 'i18next'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { OrderData, PaymentStatus } from '../../../api/shop/order'
import { CoinFormat } from '../../../core/number_format'
import { Badge } from '../../../ui/badge'
import { ExpansionCardWidget } from '../../../ui/expansion_card_widget'
import { gregorianDate } from '../../../ui/formats'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, space } from '../../../ui/theme'
import { TrackingNumber } from '../../../ui/tracking_number'
import { ValueRow } from '../../../ui/value_row'
import { ShippingTypeLabel } from '../checkout/shipping_address_widget'
import { ItemListWidget } from '../item_list_widget'
import { PaymentMethodSelectedDetail } from '../payment_method_selected_detail'
import { PriceRows } from '../price_rows'
import { priceText } from '../price_text'

interface OrderHistoryCardProps {
  readonly orderData: OrderData
  readonly initiallyExpanded: boolean
}

export function OrderHistoryCard({ orderData, initiallyExpanded }: OrderHistoryCardProps) {
  const { t } = useTranslation()
  const { orderHash, orderDetail, totalAmount, currency, coinbackAmount, paymentInfo, paymentMethod } = orderData
  return (
    <View style={styles.card}>
      <Head order={orderData} />
      <ExpansionCardWidget
        title={<Total order={orderData} />}
        initiallyExpanded={initiallyExpanded}
        storageKey={orderHash ?? ''}
        hasTitleButton
      >
        <View style={styles.content}>
          {totalAmount !== null && (
            <View style={styles.sums}>
              <PriceRows {...orderData} page="marketplacePaymentHistoryPage" />
              {coinbackAmount !== null && coinbackAmount > 0 && (
                <ValueRow
                  label={t('marketplaceCheckoutPage.coinback')}
                  value={
                    <View style={styles.coins}>
                      <Text kind="subheadline">{CoinFormat.format(coinbackAmount)}</Text>
                      <Image source={require('../../../../assets/images/coin.png')} style={styles.coin} />
                    </View>
                  }
                />
              )}
              <ValueRow
                label={t('marketplaceCheckoutPage.paymentMethod')}
                value={<PaymentMethodSelectedDetail {...paymentInfo} method={paymentMethod} />}
              />
            </View>
          )}
          <ItemListWidget items={orderDetail ?? []} currency={currency} />
        </View>
      </ExpansionCardWidget>
    </View>
  )
}

function Head({ order }: { readonly order: OrderData }) {
  const { t } = useTranslation()
  const { orderHash, paymentStatus, createdAt } = order
  return (
    <View style={styles.head}>
      <View style={styles.row}>
        <View style={styles.text}>
          <Text kind="footnote" color="textSoft">
            {t('marketplacePaymentHistoryPage.orderNumber')}
          </Text>
          <Text kind="headline" isHeader>
            {orderHash ?? ''}
          </Text>
        </View>
        <View style={styles.end}>
          <PaymentStatusBadge status={paymentStatus} />
          {createdAt && (
            <Text kind="footnote" color="textSoft">
              {gregorianDate(createdAt, 'dd MMM yyyy, HH:mm')}
            </Text>
          )}
        </View>
      </View>
      <DeliveryStatus order={order} />
    </View>
  )
}

function Total({ order: { orderDetail, totalAmount, currency } }: { readonly order: OrderData }) {
  const { t } = useTranslation()
  return (
    <View style={styles.row}>
      <Text kind="subheadline" color="textSoft">
        {orderDetail && t('marketplacePaymentHistoryPage.items', { count: orderDetail.length })}
      </Text>
      {totalAmount !== null && (
        <Text kind="headline" style={styles.total}>
          {`${t('marketplacePaymentHistoryPage.total')} ${priceText(totalAmount, currency)}`}
        </Text>
      )}
    </View>
  )
}

function DeliveryStatus({ order }: { readonly order: OrderData }) {
  const { t } = useTranslation()
  const { paymentStatus, shippingCompany, shippingAddress, trackingCode, orderStatus } = order
  if (shippingCompany === 'in-store') {
    return (
      <View>
        <ShippingTypeLabel type="inStorePickup" />
        {shippingAddress && <Text kind="subheadline">{shippingAddress}</Text>}
      </View>
    )
  }
  if (paymentStatus !== 'SUCCESSFUL') return null
  const logo = logos[shippingCompany ?? '']
  const carrier = logo ? (
    <Image source={logo} alt={shippingCompany ?? ''} style={styles.logo} />
  ) : (
    <Text kind="subheadline" color="textSoft">
      {t('marketplacePaymentHistoryPage.trackingNo')}
    </Text>
  )
  if (trackingCode) return <TrackingNumber number={trackingCode} carrier={carrier} />
  return (
    <View style={styles.row}>
      {carrier}
      <Text kind="subheadline" color="primary">
        {statusText(orderStatus)}
      </Text>
    </View>
  )
}

/** Returns a general text if the app does not know the status. */
function statusText(orderStatus: string | null): string {
  const texts = 'marketplacePaymentHistoryPage.orderStatus'
  return orderStatus ? i18next.t([`${texts}.${orderStatus as 'SHIPPED'}`, `${texts}.other`]) : ''
}

function PaymentStatusBadge({ status }: { readonly status: NonNullable<PaymentStatus> }) {
  const { t } = useTranslation()
  return <Badge text={t(`marketplacePaymentHistoryPage.paymentStatus.${status}`)} {...badges[status]} />
}

const refused = { backgroundColor: '#FDEBED', textColor: colors.danger }
const badges: Readonly<Record<string, { readonly backgroundColor: string; readonly textColor: string } | undefined>> = {
  PENDING: { backgroundColor: '#FBF1D3', textColor: '#7A5500' },
  FAILED: refused,
  EXPIRED: refused,
}

const logos: Readonly<Record<string, number | undefined>> = {
  KERRY: require('../../../../assets/images/kerry.png'),
  EMS: require('../../../../assets/images/EMS.png'),
  FedEx: require('../../../../assets/images/FedEx.png'),
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, overflow: 'hidden' },
  head: { gap: space.s, padding: space.m, paddingBottom: 0 },
  total: { flexShrink: 1, textAlign: 'right' },
  row: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', gap: space.s },
  text: { flexShrink: 1 },
  end: { alignItems: 'flex-end', gap: 2 },
  logo: { width: 64, height: 24 },
  content: { gap: space.s, paddingHorizontal: space.m, paddingBottom: space.s },
  sums: {
    gap: space.xs,
    paddingVertical: space.s,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: colors.border,
  },
  coins: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  coin: { width: 18, height: 18 },
})
