import { type OnboardingPage, PublicAccountRepository } from '../../../api/guests/public_account_repository'
import { accepted, load } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { withTimeout } from '../../../core/wait'
import { analyticsRepository } from '../../../telemetry/analytics_repository'

export class DnaPreOnboardingLoaded extends EventOf<DnaPreOnboardingBloc> {}

/** If the server takes longer to respond, the user continues without an introduction. */
const TIMEOUT_MS = 6000

export type DnaPreOnboardingState = {
  readonly status: ApiStatus
  /** True if there is an introduction to show. Null while it is loading. */
  readonly isEnabled: boolean | null
  readonly pages: readonly OnboardingPage[]
}

export class DnaPreOnboardingBloc extends Bloc<DnaPreOnboardingState> {
  constructor(private readonly guests = new PublicAccountRepository()) {
    super({ status: 'initial', isEnabled: null, pages: [] })
    this.on(DnaPreOnboardingLoaded, this.onLoaded, 'restartable')
  }

  private onLoaded(_: DnaPreOnboardingLoaded, emit: Emit<DnaPreOnboardingState>) {
    const loadPages = async () => {
      const introduction = accepted(await withTimeout(TIMEOUT_MS, this.guests.getOnboardingData()))
      const pages = introduction?.pages ?? []
      const isEnabled = introduction?.isEnabled === true && pages.length > 0
      if (isEnabled) void analyticsRepository.logOnboardingPageLoaded(1)
      return { isEnabled, pages }
    }
    return load(emit, loadPages, () => ({ isEnabled: false }))
  }
}
