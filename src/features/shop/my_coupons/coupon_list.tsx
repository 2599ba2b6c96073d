import type { ReactElement } from 'react'
import { useTranslation } from 'react-i18next'
import { FlatList, Image, StyleSheet } from 'react-native'
import type { FailureReason } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import type { CouponData } from '../../../api/shop/coupon'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { pageContent, useRefreshControl } from '../../../ui/pages/scroll_content'
import { space } from '../../../ui/theme'

interface CouponListProps {
  readonly errorMessage: FailureReason
  readonly status: ApiStatus
  readonly coupons: readonly CouponData[]
  readonly onReload: () => void
  readonly renderCoupon: (coupon: CouponData) => ReactElement
}

export function CouponList({ status, errorMessage, coupons, onReload, renderCoupon }: CouponListProps) {
  const refreshControl = useRefreshControl(onReload, { refreshesAtOnce: true })
  return (
    <LoadedContent status={status} errorMessage={errorMessage} onReload={onReload}>
      {() => (
        <FlatList
          data={coupons}
          keyExtractor={({ couponId, memberProfileCouponId }) => `${couponId} ${memberProfileCouponId}`}
          renderItem={({ item }) => renderCoupon(item)}
          ListEmptyComponent={<NoCoupons />}
          refreshControl={refreshControl}
          contentContainerStyle={styles.list}
        />
      )}
    </LoadedContent>
  )
}

function NoCoupons() {
  const { t } = useTranslation()
  return (
    <EmptyContent
      picture={
        <Image source={require('../../../../assets/images/coupon-history-empty.png')} alt="" style={styles.picture} />
      }
      text={t('marketplaceMyCouponsPage.emptyCoupon')}
    />
  )
}

const styles = StyleSheet.create({
  list: { ...pageContent, gap: 12, paddingTop: space.s },
  picture: { width: 180, height: 140 },
})
