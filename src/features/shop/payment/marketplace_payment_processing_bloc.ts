import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { type OrderData, outcomeOf } from '../../../api/shop/order'
import { OrderRequest } from '../../../api/shop/order_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { DEFAULT_CURRENCY } from '../../../core/money'
import { wait } from '../../../core/wait'
import { analyticsRepository } from '../../../telemetry/analytics_repository'

export class MarketplacePaymentProcessingLoaded extends EventOf<
  MarketplacePaymentProcessingBloc,
  { orderHash: string }
> {}

export type MarketplacePaymentProcessingState = {
  /** `timeExceeded`: there is no result yet, but the customer can leave the page. */
  readonly status: 'initial' | 'success' | 'error' | 'timeExceeded'
  readonly orderData: OrderData | null
  readonly errorMessage: string | null
}

const MAX_REQUESTS = 5
/** Time in milliseconds after which the customer can leave the page. */
const TIMEOUT = 6000

/** Checks the result of the payment after the customer has left the bank's page. */
export class MarketplacePaymentProcessingBloc extends Bloc<MarketplacePaymentProcessingState> {
  constructor(private readonly marketplace = new MarketplaceRepository()) {
    super({ status: 'initial', orderData: null, errorMessage: '' })
    this.on(MarketplacePaymentProcessingLoaded, this.onLoaded, 'droppable')
  }

  private async onLoaded(
    { orderHash }: MarketplacePaymentProcessingLoaded,
    emit: Emit<MarketplacePaymentProcessingState>,
  ) {
    void wait(TIMEOUT).then(() => {
      if (this.state.status === 'initial') emit({ status: 'timeExceeded' })
    })
    for (let count = 0; count < MAX_REQUESTS && !this.isClosed; count += 1) {
      await wait(1000)
      // A failed request does not mean that the payment has failed.
      const reply = await this.marketplace.getOrder(orderHash).catch(() => null)
      const order = reply?.isSuccess ? reply.data : null
      const outcome = outcomeOf(order?.paymentStatus ?? null)
      if (!order || outcome === 'pending' || this.isClosed) continue
      void new OrderRequest(this.marketplace, this).finish(order)
      if (outcome === 'done') {
        emit({ status: 'success', orderData: order })
        void logPaidOrder(order)
      } else if (order.paymentStatus === 'FAILED') emit({ status: 'error', orderData: order })
      else emit({ status: 'error', errorMessage: reply?.message ?? '' })
      return
    }
  }
}

export function logPaidOrder({ totalAmount, currency, orderDetail, shippingFee, orderHash }: OrderData): Promise<void> {
  const items = (orderDetail ?? []).map(({ productKey, productName, price, quantity }) => ({
    item_id: productKey ?? '',
    item_name: productName ?? '',
    price: price ?? 0,
    quantity: quantity ?? 0,
  }))
  const purchase = { value: totalAmount ?? 0, currency: currency ?? DEFAULT_CURRENCY, items }
  return analyticsRepository.logPurchaseEvent(purchase, shippingFee ?? 0, orderHash ?? '')
}
