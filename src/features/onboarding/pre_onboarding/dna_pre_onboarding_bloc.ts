import { type OnboardingPage, PublicAccountRepository } from '../../../api/guests/public_account_repository'
import { accepted, load } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { withinTime } from '../../../core/wait'
import { analyticsRepository } from '../../../telemetry/analytics_repository'

export class DnaPreOnboardingLoaded extends EventOf<DnaPreOnboardingBloc> {}

/** After this time somebody new gets on without an introduction. */
const PATIENCE = 6000

export type DnaPreOnboardingState = {
  readonly status: ApiStatus
  /** Whether there is an introduction to show; null until the server has said so. */
  readonly isEnabled: boolean | null
  readonly pages: readonly OnboardingPage[]
}

/** Asks the server for the pages that introduce the app. */
export class DnaPreOnboardingBloc extends Bloc<DnaPreOnboardingState> {
  constructor(private readonly guests = new PublicAccountRepository()) {
    super({ status: 'initial', isEnabled: null, pages: [] })
    this.on(DnaPreOnboardingLoaded, this.onLoaded, 'restartable')
  }

  private onLoaded(_: DnaPreOnboardingLoaded, emit: Emit<DnaPreOnboardingState>) {
    const ask = async () => {
      const introduction = accepted(await withinTime(PATIENCE, this.guests.getOnboardingData()))
      const pages = introduction?.pages ?? []
      const isEnabled = introduction?.isEnabled === true && pages.length > 0
      if (isEnabled) void analyticsRepository.logOnboardingPageLoaded(1)
      return { isEnabled, pages }
    }
    return load(emit, ask, () => ({ isEnabled: false }))
  }
}
