import { useEffect } from 'react'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { openShop } from '../../../ui/navigation/go_home'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import type { MarketplaceCouponPageArguments } from '../route_arguments'
import { CouponBottomAction, hasBottomAction } from './coupon_bottom_action'
import { CouponContent } from './coupon_content'
import { FetchCouponDetail, MarketplaceCouponBloc } from './marketplace_coupon_bloc'
import { useCouponActions } from './use_coupon_actions'

export function MarketplaceCouponPage({ hideBottomAction, ...requested }: MarketplaceCouponPageArguments) {
  const bloc = useBloc(() => new MarketplaceCouponBloc(requested))
  useEffect(() => bloc.add(new FetchCouponDetail()), [bloc])
  useCouponActions(bloc)
  const { status, errorMessage, coupon } = useBlocState(bloc, (state) => state)
  const load = () => bloc.add(new FetchCouponDetail())
  return (
    <Page
      home={openShop}
      bottom={!hideBottomAction && coupon && hasBottomAction(coupon) && <CouponBottomAction bloc={bloc} />}
    >
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load} data={coupon}>
        {(loadedCoupon) => (
          <ScrollContent
            onRefresh={loadedCoupon.memberProfileCouponId === null ? undefined : load}
            refreshesAtOnce
            style={styles.content}
          >
            <CouponContent coupon={loadedCoupon} onCountDownEnd={load} />
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

const styles = { content: { padding: 0, gap: 0 } }
