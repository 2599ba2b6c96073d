import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { onAppResumed } from '../../../platform/app_lifecycle'
import { onReconnected } from '../../../platform/network'
import { notificationSummaryBloc } from '../../../state/notification_summary_bloc'
import { usePreloadedThaiAddresses } from '../../../ui/address/preload_thai_addresses'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { useDashboard, useTabController } from '../../../ui/dashboard_context'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { useSubmission } from '../../../ui/forms/submission'
import { openTab } from '../../../ui/navigation/go_home'
import { push } from '../../../ui/navigation/navigation'
import { NotificationActionWidget } from '../../../ui/pages/app_bar_actions'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { AppLogoWidget } from '../../../ui/pictures/logo'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, space } from '../../../ui/theme'
import { CarePageLoaded, careController } from '../home/care_bloc'
import { isRenewalDue } from '../home/membership'
import { RenewCard } from '../renew_card'
import { SubscriptionPageHeader } from '../subscription_page_header'
import {
  CareCancelButtonSubmitted,
  CareRenewButtonSubmitted,
  CareSettingBloc,
  CareSettingLoaded,
} from './care_setting_bloc'
import { SettingSections } from './setting_sections'
import { SubscriptionCard } from './subscription_card'
import { useRenewal } from './use_renewal'

export function CareSettingPage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new CareSettingBloc())
  const { status, errorMessage, subscription, nextMonths } = useBlocState(bloc, (state) => state)
  const load = () => bloc.add(new CareSettingLoaded())
  const home = useTabController(careController)
  const loadBothTabs = () => {
    load()
    home.add(new CarePageLoaded())
  }
  useActionResults(bloc, loadBothTabs)

  // Reload when the tab opens, because the subscription may have changed.
  const isOpen = useBlocState(useDashboard(), ({ currentTab }) => currentTab === 'subscription')
  useEffect(() => {
    if (!isOpen) return
    const load = () => bloc.add(new CareSettingLoaded())
    load()
    const stops = [onAppResumed(load), onReconnected(load)]
    return () => {
      for (const stop of stops) stop()
    }
  }, [isOpen, bloc])

  usePreloadedThaiAddresses(isOpen && subscription !== null)
  const editAddress = async () => {
    await push('/care-setting-shipping-address')
    loadBothTabs()
  }
  useAddressRequest(editAddress)

  return (
    <Page
      title={t('careSettingPage.title')}
      start={<AppLogoWidget isBesideTitle />}
      actions={<NotificationActionWidget summaryBloc={notificationSummaryBloc()} />}
    >
      <SubscriptionPageHeader />
      <ScrollContent onRefresh={load} testID="care_setting">
        <LoadedContent status={status} errorMessage={errorMessage} onReload={load}>
          {() => (
            <>
              {!subscription || !nextMonths ? (
                <Invitation />
              ) : isRenewalDue(subscription.careMember) ? (
                <RenewCard isRecurring={subscription.careMember.isRecurring} />
              ) : (
                <SubscriptionCard
                  subscription={subscription}
                  nextMonths={nextMonths}
                  onCancel={() => bloc.add(new CareCancelButtonSubmitted())}
                  onRenew={() => bloc.add(new CareRenewButtonSubmitted())}
                />
              )}
              <SettingSections
                careMember={subscription?.careMember ?? null}
                onEditAddress={editAddress}
                onCardPageClosed={loadBothTabs}
              />
            </>
          )}
        </LoadedContent>
      </ScrollContent>
    </Page>
  )
}

/** Opens the address form if another tab has requested it. */
function useAddressRequest(editAddress: () => Promise<void>): void {
  const isRequested = useBlocState(useDashboard(), ({ currentTab, forceOpenShippingAddress }) => {
    return currentTab === 'subscription' && forceOpenShippingAddress
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each request
  useEffect(() => {
    if (isRequested) void editAddress()
  }, [isRequested])
}

function useActionResults(bloc: CareSettingBloc, reload: () => void): void {
  const { t } = useTranslation()
  const showSuccess = async (content: string) => {
    await showAppAlertDialog({ content })
    openTab('care')
  }
  useSubmission(bloc, {
    statusOf: (state) => state.submitStatus,
    onSuccess: () => void showSuccess(t('alertDialog.cancelMessage')),
    onFailure: ({ cancelFailure }) => showNotice(failureMessage(cancelFailure, t('alertDialog.somethingWentWrong'))),
  })
  useRenewal(bloc, {
    onRenewed: ({ subscription }) => {
      const isRenewed = subscription?.careMember.isRecurring !== false
      void showSuccess(t(`careSubscriptionPage.${isRenewed ? 'renewSuccess' : 'subscriptionSuccess'}`))
    },
    renewAgain: () => bloc.add(new CareRenewButtonSubmitted({ isAgreed: true })),
    reload,
  })
}

function Invitation() {
  const { t } = useTranslation()
  return (
    <View style={styles.invitation}>
      <Text kind="headline" isHeader>
        {t('careQuizStartPage.subtitle')}
      </Text>
      <Text kind="subheadline" color="textSoft">
        {t('careQuizStartPage.body')}
      </Text>
      <Button
        label={t('careLandingPage.joinNow')}
        kind="accent"
        onPress={() => void push('/care-select-package')}
        style={styles.join}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  invitation: { ...AppBoxDecoration.card, padding: space.m },
  join: { marginTop: 12 },
})
