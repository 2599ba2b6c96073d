import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import type { OrderData } from '../../../api/shop/order'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'

export class MarketplacePaymentHistoryFetched extends EventOf<MarketplacePaymentHistoryBloc> {}

export type MarketplacePaymentHistoryState = LoadState & {
  /** Newest first. */
  readonly orders: readonly OrderData[]
}

export class MarketplacePaymentHistoryBloc extends Bloc<MarketplacePaymentHistoryState> {
  constructor(private readonly marketplace = new MarketplaceRepository()) {
    super({ ...initialLoadState, orders: [] })
    this.on(MarketplacePaymentHistoryFetched, this.onFetched, 'restartable')
  }

  private onFetched(_: MarketplacePaymentHistoryFetched, emit: Emit<MarketplacePaymentHistoryState>) {
    return load(emit, async () => ({ orders: accepted(await this.marketplace.getOrders()) }))
  }
}
