import { MarketplaceRepository } from '../api/shop/marketplace_repository'
import { authenticationBloc } from '../authentication/authentication_bloc'
import { Bloc, type Emit, EventOf, shared } from '../core/bloc'
import { userRepository } from '../session/user_repository'

class CartTotalAsked extends EventOf<CartTotalBloc> {}
class CartTotalCounted extends EventOf<CartTotalBloc, { count: number }> {}

/** How many things lie in the cart. */
type CartTotalState = { readonly items: number }

/** The number on the cart, wherever its button stands. */
export class CartTotalBloc extends Bloc<CartTotalState> {
  /** How often the number was asked for or told: an answer from before is not true any more. */
  private news = 0

  constructor(private readonly marketplace = new MarketplaceRepository()) {
    super({ items: 0 })
    this.on(CartTotalAsked, this.onCartTotalAsked)
    this.on(CartTotalCounted, this.onCartTotalCounted)
    this.fetchCartTotal()
    // Somebody else has another cart.
    const stopFollowing = authenticationBloc().subscribe((before, now) => {
      if (before.status === now.status && before.user?.profileId === now.user?.profileId) return
      this.updateCartTotal(0)
      this.fetchCartTotal()
    })
    this.onClose(stopFollowing)
  }

  /** Asks the shop anew. */
  fetchCartTotal(): void {
    this.add(new CartTotalAsked())
  }

  updateCartTotal(count: number): void {
    this.add(new CartTotalCounted({ count }))
  }

  private async onCartTotalAsked(_: CartTotalAsked, emit: Emit<CartTotalState>) {
    if (userRepository.getToken() === null) return
    this.news += 1
    const asked = this.news
    const { isSuccess, data } = await this.marketplace.getCartTotalItems()
    if (isSuccess && data?.items != null && asked === this.news) emit({ items: data.items })
  }

  private onCartTotalCounted({ count }: CartTotalCounted, emit: Emit<CartTotalState>) {
    this.news += 1
    emit({ items: count })
  }
}

/** The one controller of this number; every screen shares it. */
export const cartTotalBloc = shared(() => new CartTotalBloc())
