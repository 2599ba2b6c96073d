import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { LanguageCode } from '../../../core/language'

export class TermsAndConditionsFetched extends EventOf<TermsAndConditionsBloc, { language: LanguageCode }> {}

export type TermsAndConditionsState = LoadState & {
  /** One text per paragraph. */
  readonly policyMessages: readonly string[]
}

export class TermsAndConditionsBloc extends Bloc<TermsAndConditionsState> {
  constructor(private readonly marketplace = new MarketplaceRepository()) {
    super({ ...initialLoadState, policyMessages: [] })
    this.on(TermsAndConditionsFetched, this.onFetched, 'restartable')
  }

  private onFetched({ language }: TermsAndConditionsFetched, emit: Emit<TermsAndConditionsState>) {
    return load(emit, async () => {
      const policyMessages = accepted(await this.marketplace.getPaymentPolicy(language))
      if (policyMessages.length === 0) throw new Error('The terms of payment are empty')
      return { policyMessages }
    })
  }
}
