import { t } from 'i18next'
import * as v from 'valibot'
import { MarketplaceRepository } from '../../api/shop/marketplace_repository'
import { cartTotalBloc } from '../../state/cart_total_bloc'
import type { RouteRequest } from '../../ui/navigation/navigation'
import { LinkError, shopWithError } from './link_target'

const wholeNumber = v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(Number.MAX_SAFE_INTEGER))

const cart = v.pipe(
  v.string(),
  v.maxLength(4000),
  v.parseJson(),
  v.array(v.object({ productId: wholeNumber, quantity: v.pipe(wholeNumber, v.maxValue(99)) })),
  v.minLength(1),
  v.maxLength(50),
)

export async function updateCart(products: string | undefined): Promise<RouteRequest> {
  const items = v.safeParse(cart, products)
  if (!items.success) throw new LinkError('The products of the link are invalid')
  const { isSuccess, data, message } = await new MarketplaceRepository().deepLinkUpdateCart(items.output)
  if (!isSuccess) return shopWithError(t('link.cartError'), message || t('link.failedDescription'))
  cartTotalBloc().updateCartTotal(data?.items ?? items.output.length)
  return { route: '/marketplace/checkout', values: { fromDeepLink: true, products: items.output } }
}
