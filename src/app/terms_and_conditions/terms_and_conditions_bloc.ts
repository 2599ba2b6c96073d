import type { ApiStatus } from '../../api/reply'
import { MarketplaceRepository } from '../../api/shop/marketplace_repository'
import { Bloc, type Emit, EventOf } from '../../core/bloc'

export class TermsAndConditionsFetched extends EventOf<
  TermsAndConditionsBloc,
  {
    /** "en", "th" or "zh". */
    language: string
  }
> {}

export type TermsAndConditionsState = {
  readonly status: ApiStatus
  /** The paragraphs. */
  readonly policyMessages: readonly string[]
}

export class TermsAndConditionsBloc extends Bloc<TermsAndConditionsState> {
  constructor(private readonly marketplace = new MarketplaceRepository()) {
    super({ status: 'initial', policyMessages: [] })
    this.on(TermsAndConditionsFetched, this.onFetched, 'restartable')
  }

  private async onFetched({ language }: TermsAndConditionsFetched, emit: Emit<TermsAndConditionsState>) {
    emit({ status: 'inProgress' })
    try {
      const { isSuccess, data } = await this.marketplace.getPaymentPolicy(language)
      emit({ status: isSuccess && data.length > 0 ? 'success' : 'failure', policyMessages: data })
    } catch {
      emit({ status: 'failure' })
    }
  }
}
