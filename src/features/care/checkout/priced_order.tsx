/*
 * Shows the header of an order and, below it, content that depends on a price held by a bloc. The
 * bloc's status, error and price go to the loading frame, and a reload adds a new load event to
 * the same bloc.
 */
import type { ComponentProps, ReactNode } from 'react'
import { useBlocState } from '../../../ui/bloc_hooks'
import { FormContent } from '../../../ui/forms/form_page'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { OrderHeader } from './order_header'
import { StepContent } from './step_content'
import { CarePriceLoaded, type SubscriptionPriceBloc, type SubscriptionPriceState } from './subscription_price_bloc'

interface PricedOrderProps extends ComponentProps<typeof OrderHeader> {
  readonly prices: SubscriptionPriceBloc
  /**
   * The type rules out null, so callers can use the price without testing it first.
   */
  readonly children: (price: NonNullable<SubscriptionPriceState['price']>) => ReactNode
}

export function PricedOrder({ prices, children, ...order }: PricedOrderProps) {
  const { status, errorMessage, price } = useBlocState(prices, (state) => state)
  return (
    <StepContent>
      <FormContent>
        <OrderHeader {...order} />
        <LoadedContent
          status={status}
          errorMessage={errorMessage}
          data={price}
          onReload={() => prices.add(new CarePriceLoaded())}
        >
          {children}
        </LoadedContent>
      </FormContent>
    </StepContent>
  )
}
