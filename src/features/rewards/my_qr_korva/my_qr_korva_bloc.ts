import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { type KorvaData, KorvaRepository } from '../../../api/rewards/korva_repository'
import { loadCurrentProfile } from '../../../authentication/current_profile'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'
import { attempt } from '../../../telemetry/error_log'

export class FetchEvent extends EventOf<MyQRKORVABloc> {}

export interface PersonalCode {
  /** Content of the QR code. */
  readonly personalizedToken: string
  readonly kitCode: string
  readonly isPremium: boolean
}

export type MyQRKORVAState = LoadState & {
  readonly code: PersonalCode | null
  /** Undefined while loading. Null if there is no data about the cafe. */
  readonly cafe: KorvaData | null | undefined
}

export class MyQRKORVABloc extends Bloc<MyQRKORVAState> {
  constructor(private readonly korva = new KorvaRepository()) {
    super({ ...initialLoadState, code: null, cafe: undefined })
    this.on(FetchEvent, this.onFetch, 'restartable')
  }

  private onFetch(_: FetchEvent, emit: Emit<MyQRKORVAState>) {
    void this.fetchCafe(emit)
    return load(emit, async () => {
      const profile = await loadCurrentProfile()
      if (!profile?.personalizedToken || !profile.kitCode) throw new Error('The profile has no QR code for cafes')
      const { personalizedToken, kitCode, isPremium } = profile
      return { code: { personalizedToken, kitCode, isPremium } }
    })
  }

  private async fetchCafe(emit: Emit<MyQRKORVAState>): Promise<void> {
    if (userRepository.token === null) return
    const cafe = await attempt(async () => accepted(await this.korva.getKorvaQRContent()))
    emit({ cafe: cafe ?? this.state.cafe ?? null })
  }
}
