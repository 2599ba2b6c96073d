import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { FailureReason } from '../../../api/load_and_send'
import { type CouponData, requestCodeOf } from '../../../api/shop/coupon'
import { reportCrash } from '../../../telemetry/error_log'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { SegmentedControl } from '../../../ui/forms/segmented_control'
import { useSubmission } from '../../../ui/forms/submission'
import { openShop } from '../../../ui/navigation/go_home'
import { push } from '../../../ui/navigation/navigation'
import { Pager } from '../../../ui/pager/pager'
import { Page } from '../../../ui/pages/page'
import { column, space } from '../../../ui/theme'
import { confirmRedeem } from '../coupon/coupon_dialogs'
import { CouponItem } from '../coupon/coupon_item'
import { CouponList } from './coupon_list'
import {
  ClaimCoupon,
  FetchCoupons,
  FetchHistoryCoupons,
  MarketplaceMyCouponsBloc,
  type MyCouponsPageTab,
  RedeemCoupon,
  TabChanged,
} from './marketplace_my_coupons_bloc'

const tabs: readonly MyCouponsPageTab[] = ['myCoupons', 'couponHistory']

export function MarketplaceMyCouponsPage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new MarketplaceMyCouponsBloc())
  useEffect(() => bloc.add(new FetchCoupons()), [bloc])
  const tab = useBlocState(bloc, (state) => state.tab)
  const show = (chosen: MyCouponsPageTab) => bloc.add(new TabChanged({ tab: chosen }))
  useActionResults(bloc)
  return (
    <Page title={t('marketplaceMyCouponsPage.title')} home={openShop}>
      <View style={styles.tabs}>
        <SegmentedControl
          label={t('marketplaceMyCouponsPage.title')}
          segments={tabs.map((value) => ({ value, label: t(`marketplaceMyCouponsPage.${value}`) }))}
          chosen={tab}
          onChosen={show}
        />
      </View>
      <Pager index={tabs.indexOf(tab)} onSwipe={(index) => show(tabs[index] ?? 'myCoupons')}>
        {[<MyCouponsTabView key="myCoupons" bloc={bloc} />, <CouponHistoryTabView key="couponHistory" bloc={bloc} />]}
      </Pager>
    </Page>
  )
}

interface TabViewProps {
  readonly bloc: MarketplaceMyCouponsBloc
}

function MyCouponsTabView({ bloc }: TabViewProps) {
  const status = useBlocState(bloc, (state) => state.status)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  const coupons = useBlocState(bloc, (state) => state.coupons)
  const load = () => bloc.add(new FetchCoupons())

  async function open(coupon: CouponData): Promise<void> {
    await openCoupon(coupon, requestCodeOf(coupon))
    load() // the member may have used the coupon
  }
  async function use(coupon: CouponData): Promise<void> {
    if (await confirmRedeem(coupon)) bloc.add(new RedeemCoupon({ coupon }))
  }
  return (
    <CouponList
      status={status}
      errorMessage={errorMessage}
      coupons={coupons}
      onReload={load}
      renderCoupon={(coupon) => (
        <CouponItem
          coupon={coupon}
          onPress={() => void open(coupon)}
          onClaim={() => bloc.add(new ClaimCoupon({ coupon }))}
          onUse={() => void use(coupon)}
          onCountDownEnd={load}
        />
      )}
    />
  )
}

function CouponHistoryTabView({ bloc }: TabViewProps) {
  const status = useBlocState(bloc, (state) => state.historyCouponStatus)
  const errorMessage = useBlocState(bloc, (state) => state.historyErrorMessage)
  const coupons = useBlocState(bloc, (state) => state.historyCoupons)
  return (
    <CouponList
      status={status}
      errorMessage={errorMessage}
      coupons={coupons}
      onReload={() => bloc.add(new FetchHistoryCoupons())}
      renderCoupon={(coupon) => (
        <CouponItem coupon={coupon} onPress={() => void openCoupon(coupon, coupon.couponCode)} />
      )}
    />
  )
}

async function openCoupon(coupon: CouponData, couponCode: string | null): Promise<void> {
  if (couponCode === null) reportCrash(`Coupon code is null: ${coupon.couponId}`)
  else await push('/marketplace/coupon-page', { couponCode, mpcId: coupon.memberProfileCouponId })
}

function useActionResults(bloc: MarketplaceMyCouponsBloc): void {
  const { t } = useTranslation()
  const showFailure = (defaultMessage: string) => (state: { readonly errorMessage: FailureReason }) =>
    showNotice(failureMessage(state.errorMessage, defaultMessage))
  useSubmission(bloc, {
    statusOf: (state) => state.claimCouponStatus,
    onSuccess: () => showNotice(t('marketplaceCouponPage.couponClaimed')),
    onFailure: showFailure(t('marketplaceMyCouponsPage.claimFailed')),
  })
  useSubmission(bloc, {
    statusOf: (state) => state.redeemCouponStatus,
    onSuccess({ redeemed }) {
      void push('/marketplace/coupon-apply', redeemed).then(() => bloc.add(new FetchCoupons()))
    },
    onFailure: showFailure(t('marketplaceMyCouponsPage.redeemFailed')),
  })
}

const styles = StyleSheet.create({
  tabs: { ...column, paddingHorizontal: space.m, paddingBottom: space.s },
})
