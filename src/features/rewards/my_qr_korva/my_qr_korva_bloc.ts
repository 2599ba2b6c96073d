import { accepted, load } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { type KorvaData, KorvaRepository } from '../../../api/rewards/korva_repository'
import { loadCurrentProfile } from '../../../authentication/current_profile'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { attempt } from '../../../telemetry/error_log'

export class FetchEvent extends EventOf<MyQRKORVABloc> {}

/** What the member shows at the counter. */
export interface PersonalCode {
  readonly personalizedToken: string
  readonly kitCode: string
  readonly isPremium: boolean
}

export interface MyQRKORVAState {
  readonly status: ApiStatus
  readonly errorMessage: string
  readonly code: PersonalCode | null
  /** What the cafe says of itself. The code is good without it. */
  readonly cafe: KorvaData | null
}

export class MyQRKORVABloc extends Bloc<MyQRKORVAState> {
  constructor(private readonly korva = new KorvaRepository()) {
    super({ status: 'initial', errorMessage: '', code: null, cafe: null })
    this.on(FetchEvent, this.onFetch, 'restartable')
  }

  private onFetch(_: FetchEvent, emit: Emit<MyQRKORVAState>) {
    return load(emit, async () => {
      const profile = await loadCurrentProfile()
      if (!profile?.personalizedToken || !profile.kitCode) throw new Error('The profile has no code for cafes')
      const { personalizedToken, kitCode, isPremium } = profile
      const cafe = await attempt(async () => accepted(await this.korva.getKorvaQRContent()))
      return { code: { personalizedToken, kitCode, isPremium }, cafe: cafe ?? this.state.cafe }
    })
  }
}
