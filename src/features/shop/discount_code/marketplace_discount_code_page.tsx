import i18next from 'i18next'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image } from 'react-native'
import { fromLanguageCode } from '../../../api/localized_text'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { showErrorAlert } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { useSubmission } from '../../../ui/forms/submission'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { currentLanguage } from '../../../ui/texts'
import type { MarketplaceDiscountCodePageArguments } from '../route_arguments'
import { DiscountBottomAction } from './discount_bottom_action'
import { DiscountCodeInput } from './discount_code_input'
import { DiscountCodeItem } from './discount_code_item'
import { type CodeFault, DiscountCodeLoaded, MarketplaceDiscountCodeBloc } from './marketplace_discount_code_bloc'

export function MarketplaceDiscountCodePage({ discountCode }: MarketplaceDiscountCodePageArguments) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new MarketplaceDiscountCodeBloc(discountCode))
  useEffect(() => bloc.add(new DiscountCodeLoaded()), [bloc])
  useCodeOutcomes(bloc)
  const { status, errorMessage, discountCoupons, applyFault } = useBlocState(bloc, (state) => state)
  const load = () => bloc.add(new DiscountCodeLoaded())
  return (
    <Page title={t('marketplaceDiscountCodePage.title')} bottom={<DiscountBottomAction bloc={bloc} />}>
      <DiscountCodeInput bloc={bloc} errorText={applyFault && messageOf(applyFault)} />
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load} data={discountCoupons}>
        {(coupons) => (
          <ScrollContent onRefresh={load} refreshesAtOnce testID="discount_list">
            {coupons.length === 0 && <NoDiscounts />}
            {coupons.map(({ coupon, discount }) =>
              coupon && discount ? (
                <DiscountCodeItem key={coupon.memberProfileCouponId} bloc={bloc} coupon={coupon} discount={discount} />
              ) : null,
            )}
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

function useCodeOutcomes(bloc: MarketplaceDiscountCodeBloc): void {
  const waits = { waitAfterSuccess: 200 }
  const onSuccess = () => showNotice(i18next.t('marketplaceDiscountCodePage.applied'))
  // For typed codes, show no error alert, because the text field shows the error.
  useSubmission(bloc, { ...waits, statusOf: (state) => state.applyStatus, onSuccess, onFailure: () => {} })
  useSubmission(bloc, {
    ...waits,
    statusOf: (state) => state.scanCouponStatus,
    onSuccess,
    onFailure({ scanCouponFault }) {
      if (scanCouponFault)
        void showErrorAlert(messageOf(scanCouponFault), i18next.t('marketplaceCouponPage.couponError'))
    },
  })
}

function messageOf(fault: CodeFault): string {
  const t = i18next.t
  switch (fault.reason) {
    case 'notCompatible':
      return fromLanguageCode(fault.warning, currentLanguage()) || t('marketplaceDiscountCodePage.couponNotCompatible')
    case 'invalid':
      return fault.message || t('marketplacePage.couponError.INVALID_COUPON')
    case 'requestFailed':
      return failureMessage(fault.message)
  }
}

function NoDiscounts() {
  const { t } = useTranslation()
  return (
    <EmptyContent
      picture={
        <Image source={require('../../../../assets/images/marketplace-discount-empty.png')} alt="" style={picture} />
      }
      text={t('marketplaceDiscountCodePage.emptyDiscount')}
    />
  )
}

const picture = { width: 225, height: 195 }
