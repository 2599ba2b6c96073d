import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import { type OrderData, outcomeOf } from '../../../api/shop/order'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { OrderRequest } from '../checkout/order_request'

export class MarketplacePaymentProcessingLoaded extends EventOf<
  MarketplacePaymentProcessingBloc,
  { orderHash: string }
> {}

export type MarketplacePaymentProcessingState = {
  /** Only the shop's own word on the payment makes it "success" or "error". */
  readonly status: 'initial' | 'success' | 'error' | 'timeExceeded'
  readonly orderData: OrderData | null
  /** What the shop says to a payment that was cancelled, or has expired. */
  readonly errorMessage: string | null
}

/** So often the shop is asked, a second after its last answer. */
const TIMES_ASKED = 5
/** After so many milliseconds nobody has to wait any longer. */
const PATIENCE = 6000

/** Finds out whether an order is paid, once the buyer is back from the bank. */
export class MarketplacePaymentProcessingBloc extends Bloc<MarketplacePaymentProcessingState> {
  constructor(private readonly marketplace = new MarketplaceRepository()) {
    super({ status: 'initial', orderData: null, errorMessage: '' })
    this.on(MarketplacePaymentProcessingLoaded, this.onLoaded, 'droppable')
  }

  private async onLoaded(
    { orderHash }: MarketplacePaymentProcessingLoaded,
    emit: Emit<MarketplacePaymentProcessingState>,
  ) {
    void wait(PATIENCE).then(() => {
      if (this.state.status === 'initial') emit({ status: 'timeExceeded' })
    })
    for (let asked = 0; asked < TIMES_ASKED && !this.isClosed; asked += 1) {
      await wait(1000)
      // No answer says nothing about the money.
      const reply = await this.marketplace.getOrder(orderHash).catch(() => null)
      const order = reply?.isSuccess ? reply.data : null
      const outcome = outcomeOf(order?.paymentStatus ?? null)
      if (!order || outcome === 'pending' || this.isClosed) continue
      void new OrderRequest(this.marketplace).forget()
      if (outcome === 'done') {
        emit({ status: 'success', orderData: order })
        void logPurchase(order)
      } else if (order.paymentStatus === 'FAILED') emit({ status: 'error', orderData: order })
      else emit({ status: 'error', errorMessage: reply?.message ?? '' })
      return
    }
  }
}

function logPurchase({ totalAmount, currency, orderDetail, shippingFee, orderHash }: OrderData): Promise<void> {
  const items = (orderDetail ?? []).map(({ productKey, productName, price, quantity }) => ({
    item_id: productKey ?? '',
    item_name: productName ?? '',
    price: price ?? 0,
    quantity: quantity ?? 0,
  }))
  const purchase = { value: totalAmount ?? 0, currency: currency ?? 'THB', items }
  return analyticsRepository.logPurchaseEvent(purchase, shippingFee ?? 0, orderHash ?? '')
}
