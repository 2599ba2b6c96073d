import type { Account } from '../../../api/accounts/account'
import { AccountRepository } from '../../../api/accounts/account_repository'
import { isFeatureEnabled } from '../../../api/app/app_feature'
import { AppRepository } from '../../../api/app/app_repository'
import type { CareCardData } from '../../../api/care/card'
import { CareCardRepository } from '../../../api/care/card_repository'
import { CareRepository } from '../../../api/care/care_repository'
import { CareConsultationRepository } from '../../../api/care/consultation_repository'
import type { CareSubscriptionData } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, type FailureReason, load, reasonOf, withStatusField } from '../../../api/load_and_send'
import { sendOrCheck } from '../../../api/lost_response'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { deepEqual } from '../../../core/deep_equal'
import { wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import type { TabController } from '../../../state/tab_controllers'
import { attempt, LoggedError, logError, reportCrash } from '../../../telemetry/error_log'
import { findSubscription } from '../subscription/own_subscription'
import { notRenewed, type RenewalState, renew } from '../subscription/renew_subscription'

export class CarePageLoaded extends EventOf<CareBloc> {}
export class CareRenewSubscription extends EventOf<CareBloc, { isAgreed?: boolean }> {}
/** Skips a follow-up consultation. */
export class SkipConsultEvent extends EventOf<CareBloc, { consultId: number }> {}
export class CareConsultArchived extends EventOf<CareBloc> {}
export class CareCardClosed extends EventOf<CareBloc, { id: number }> {}

export type CareState = RenewalState & {
  readonly status: ApiStatus
  readonly errorMessage: string | null
  readonly skipConsultStatus: ApiStatus
  readonly skipFailure: FailureReason
  /** True if the home page uses cards from the server. */
  readonly areCardsOn: boolean
  readonly cards: readonly CareCardData[]
  readonly cardFailure: FailureReason | undefined
  /** Only loaded if there are no cards. */
  readonly subscriptionData: CareSubscriptionData | null
  readonly memberProfileData: Account | null
  /** Only loaded for users without a subscription. */
  readonly isPreConsultPaymentComplete: boolean | null
}

/** Loads the cards for the Care home page. If there are no cards, loads the subscription. */
export class CareBloc extends Bloc<CareState> {
  private readonly closedCards: CareCardData[] = []

  constructor(
    /** Used until the feature flags are loaded. */
    areCardsOn: boolean,
    private readonly app = new AppRepository(),
    private readonly accounts = new AccountRepository(),
    private readonly cards = new CareCardRepository(),
    private readonly care = new CareRepository(),
    private readonly subscriptions = new CareSubscriptionRepository(),
    private readonly consultations = new CareConsultationRepository(),
  ) {
    super({
      status: 'initial',
      errorMessage: '',
      ...notRenewed,
      skipConsultStatus: 'initial',
      skipFailure: '',
      areCardsOn,
      cards: [],
      cardFailure: undefined,
      subscriptionData: null,
      memberProfileData: null,
      isPreConsultPaymentComplete: null,
    })
    this.on(CarePageLoaded, this.onCarePageLoaded, 'restartable')
    this.on(
      CareRenewSubscription,
      ({ isAgreed }, emit) => renew(this, emit, this.state.subscriptionData, isAgreed),
      'droppable',
    )
    this.on(SkipConsultEvent, this.onSkipConsult, 'droppable')
    this.on(CareConsultArchived, this.onConsultArchived, 'droppable')
    this.on(CareCardClosed, this.onCardClosed)
  }

  private onCarePageLoaded(_: CarePageLoaded, emit: Emit<CareState>) {
    return load(emit, async () => {
      const { token, profileId } = userRepository
      let cardFailure: FailureReason | undefined
      const noteFailure = (error: unknown): undefined => {
        void logError(error)
        cardFailure = reasonOf(error)
      }
      const loadCards = () => this.loadCards().catch(noteFailure)
      // Don't wait for the feature flag, because it rarely changes.
      const expectedCards = this.state.areCardsOn && loadCards()
      const [isFlagOn] = await Promise.all([
        this.loadCardsFlag().catch(noteFailure),
        token && profileId !== null && attempt(() => this.synchronizeMembership(profileId, emit)),
      ])
      const areCardsOn = isFlagOn ?? this.state.areCardsOn
      emit({ areCardsOn })
      const cards = areCardsOn ? await (expectedCards || loadCards()) : undefined
      emit(cards ? { cards, cardFailure: undefined } : { cardFailure: isFlagOn === false ? undefined : cardFailure })
      if (cards?.length) return {}
      if (!token || profileId === null) throw new LoggedError('Guests have no Care home page')
      await wait(300)
      return this.loadSubscription(profileId)
    })
  }

  private async loadCardsFlag(): Promise<boolean> {
    return isFeatureEnabled(accepted(await this.app.getFeatures(userRepository.profileId)), 'careCard')
  }

  /** Hides closed cards, because the server may still return them for a short time. */
  private async loadCards(): Promise<readonly CareCardData[]> {
    const cards = accepted(await this.cards.getCards())
    return cards.filter((card) => !this.closedCards.some((closed) => deepEqual(closed, card)))
  }

  /** Updates the stored membership, because the user may have subscribed or canceled on another phone. */
  private async synchronizeMembership(profileId: number, emit: Emit<CareState>): Promise<void> {
    const { isSuccess, data: record } = await this.accounts.getAccountByProfileId(profileId)
    if (!isSuccess || !record || this.isClosed || userRepository.profileId !== profileId) return
    const { carePackage, careMemberId } = record
    if (carePackage || careMemberId !== userRepository.careMemberId) {
      await userRepository.update({ carePackage, careMemberId })
    }
    emit({ memberProfileData: record })
  }

  private async loadSubscription(profileId: number): Promise<Partial<CareState>> {
    const { careMemberId } = userRepository
    if (careMemberId !== null) {
      return { subscriptionData: accepted(await this.subscriptions.getSubscription(careMemberId)) }
    }
    const { data } = await this.care.getPreConsultPaymentStatus(profileId)
    return { isPreConsultPaymentComplete: data.status, subscriptionData: null }
  }

  private onSkipConsult({ consultId }: SkipConsultEvent, emit: Emit<CareState>) {
    return load(withStatusField('skipConsultStatus', emit, 'skipFailure'), async () => {
      if (consultId === 0) throw new Error('The card has no consultation')
      await sendOrCheck(
        () => this.consultations.skipFollowUp(consultId),
        async () => {
          const { consultStatus } = await findSubscription(this.subscriptions)
          return consultStatus?.consultId !== consultId || consultStatus.status !== 'FOLLOWUP'
        },
      )
    })
  }

  private async onConsultArchived(_: CareConsultArchived, emit: Emit<CareState>) {
    const { token, profileId } = userRepository
    if (!token || profileId === null) return
    try {
      accepted(await this.consultations.archiveConsult(profileId))
      this.add(new CarePageLoaded())
    } catch (error) {
      void logError(error)
      emit({ status: 'failure', errorMessage: reasonOf(error) })
    }
  }

  private async onCardClosed({ id }: CareCardClosed, emit: Emit<CareState>) {
    const card = this.state.cards.find((other) => other.id === id)
    if (!card?.cardName) return reportCrash('Card not found or card name is null')
    const { cardName } = card
    this.closedCards.push(card)
    const closing = attempt(() => this.cards.closeCard(cardName, getPayload(card)))
    const cards = this.state.cards.filter((other) => other.id !== id)
    if (cards.length > 0) return emit({ cards })
    // The page now shows the subscription instead of cards. So load the subscription.
    emit({ cards, status: 'inProgress' })
    await closing
    this.add(new CarePageLoaded())
  }
}

export const careController: TabController<CareBloc> = {
  create: ({ state }) => new CareBloc(isFeatureEnabled(state.appFeatures, 'careCard')),
  load: () => new CarePageLoaded(),
  reloadsOn: ['tabTapped', 'appResumed', 'countryChanged', 'languageChanged'],
}

/** True for users who have not subscribed yet, or whose first payment failed. */
export function shouldRedirectToRegisterCarePage(state: CareState): boolean {
  if (state.cards.length > 0 || state.isPreConsultPaymentComplete) return false
  const careMember = state.subscriptionData?.careMember
  if (!careMember) return true
  const { isConsultComplete, paymentStatus } = careMember
  return isConsultComplete === null && (paymentStatus === 'EXPIRED' || paymentStatus === 'FAILED')
}

export function shouldShowUpdateAddressCard({ subscriptionData }: CareState): boolean {
  return subscriptionData?.careMember?.zipCode === ''
}

/** Returns the body of the request that closes the card. */
function getPayload({ cardName, rawData }: CareCardData) {
  if (cardName === 'consultCard') return { kitId: null, profileId: userRepository.profileId }
  if (cardName !== 'changeStartDateCard') return undefined
  const cycleId = rawData?.cycleId
  if (cycleId == null) reportCrash('Cycle id is null')
  return cycleId == null ? undefined : { cycleId }
}
