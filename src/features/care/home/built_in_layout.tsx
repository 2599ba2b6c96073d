import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CareSubscriptionMember } from '../../../api/care/subscription'
import { build } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { PageTapped } from '../../../state/dashboard_bloc'
import { launchUrl } from '../../../state/launch_url'
import { useBlocState } from '../../../ui/bloc_hooks'
import { useDashboard, useTabController } from '../../../ui/dashboard_context'
import { dateInFull } from '../../../ui/formats'
import { push } from '../../../ui/navigation/navigation'
import { Text } from '../../../ui/text'
import { colors } from '../../../ui/theme'
import { RenewCard } from '../renew_card'
import { showGoogleMeetModal } from '../sheets/meeting_modal'
import { showRescheduleConfirmationModal } from '../sheets/reschedule_confirmation_modal'
import { CarePageLoaded, careController, shouldShowUpdateAddressCard } from './care_bloc'
import { ConsultCardWidget } from './consult_card'
import { type Consultation, consultationOf } from './consultation'
import { InvitationCard } from './invitation_card'
import { billingLabelOf, isRenewalDue } from './membership'
import { paymentWarningsOf } from './payment_warning'
import { PaymentWarningCardWidget, payBill } from './payment_warning_card'
import { SubscriptionCardView } from './subscription_card'

/** Care home page if the server sends no cards. */
export function BuiltInLayout() {
  const dashboard = useDashboard()
  const reloadAfter = useReloadAfter()
  const state = useBlocState(useTabController(careController), (current) => current)
  const { subscriptionData, memberProfileData } = state
  const careMember = subscriptionData?.careMember ?? null
  const consultation = consultationOf(subscriptionData)

  const openPlan = (forceOpenShippingAddress: boolean) =>
    dashboard.add(new PageTapped({ tab: 'subscription', forceOpenShippingAddress }))

  async function consult(action: NonNullable<Consultation['action']>) {
    const { details } = consultation ?? {}
    if (action === 'join') return details?.meetingLink ? showGoogleMeetModal(details) : undefined
    if (action === 'reschedule' && !(await showRescheduleConfirmationModal())) return
    reloadAfter(push('/care-appointment', { onlyBooking: action === 'reschedule' }))
  }

  return (
    <>
      {paymentWarningsOf(subscriptionData).map((warning) => (
        <PaymentWarningCardWidget
          key={String(warning.isUpgrade)}
          warning={warning}
          onPressed={() => reloadAfter(payBill(warning))}
        />
      ))}
      <Subscription careMember={careMember} onPackageTap={() => openPlan(false)} />
      {userRepository.careMemberId !== null && isRenewalDue(careMember) && <RenewCard />}
      {!memberProfileData?.isQuizDone && (
        <InvitationCard to="takeQuizCard" onPressed={() => reloadAfter(push('/care/quiz'))} />
      )}
      {shouldShowUpdateAddressCard(state) && (
        <InvitationCard to="updateShippingCard" onPressed={() => openPlan(true)} />
      )}
      {consultation && (
        <ConsultCardWidget
          consultation={consultation}
          onPressed={(action) => void consult(action)}
          onPrescription={() => void push('/care/my-prescription')}
        />
      )}
    </>
  )
}

/** Care home page for customers who have paid for a pre-consultation, but not for a package. */
export function PreConsultLayout() {
  const { t } = useTranslation()
  const reloadAfter = useReloadAfter()
  const isQuizDone = useBlocState(useTabController(careController), (state) => state.memberProfileData?.isQuizDone)
  return (
    <>
      {!isQuizDone && (
        <>
          <Text kind="headline" isHeader>
            {t('careQuizStartPage.body')}
          </Text>
          <InvitationCard to="takeQuizCard" onPressed={() => reloadAfter(push('/care/quiz'))} />
          <View style={styles.divider} />
        </>
      )}
      <Text kind="headline" isHeader>
        {t('carePage.body.consult.title')}
      </Text>
      <InvitationCard to="preConsultCard" onPressed={() => void launchUrl(build().LINE_URL)} />
    </>
  )
}

/** Reloads the home page after another page was closed, because the subscription may have changed. */
function useReloadAfter() {
  const bloc = useTabController(careController)
  return (page: Promise<unknown>) => void page.then(() => bloc.add(new CarePageLoaded()))
}

interface SubscriptionProps {
  readonly careMember: CareSubscriptionMember | null
  readonly onPackageTap: () => void
}

function Subscription({ careMember, onPackageTap }: SubscriptionProps) {
  const { t } = useTranslation()
  const { isSubscriptionActive, packageName = null, startBillingCycle, endBillingCycle } = careMember ?? {}
  const { label, isExpired } = careMember ? billingLabelOf(careMember) : {}
  return (
    <SubscriptionCardView
      title={t('carePage.body.subscriptionTitle.active')}
      carePackage={isSubscriptionActive ? packageName : null}
      detail={
        label && startBillingCycle
          ? {
              label: t(`careSubscriptionPage.${label}`),
              value: isExpired || !endBillingCycle ? t('careSubscriptionPage.expired') : dateInFull(endBillingCycle),
            }
          : undefined
      }
      onCardTap={() => void push('/care-tracking')}
      onPackageTap={isSubscriptionActive ? onPackageTap : undefined}
    />
  )
}

const styles = StyleSheet.create({
  divider: { borderTopWidth: 1, borderStyle: 'dashed', borderColor: colors.border },
})
