import { MarketplaceRepository } from '../api/shop/marketplace_repository'
import { authenticationBloc } from '../authentication/authentication_bloc'
import { Bloc, type Emit, EventOf, shared } from '../core/bloc'
import { userRepository } from '../session/user_repository'

class CartTotalFetched extends EventOf<CartTotalBloc> {}
class CartTotalUpdated extends EventOf<CartTotalBloc, { count: number }> {}

type CartTotalState = { readonly items: number }

export class CartTotalBloc extends Bloc<CartTotalState> {
  /** Used to ignore outdated responses. */
  private version = 0

  constructor(private readonly marketplace = new MarketplaceRepository()) {
    super({ items: 0 })
    this.on(CartTotalFetched, this.onCartTotalFetched)
    this.on(CartTotalUpdated, this.onCartTotalUpdated)
    this.fetchCartTotal()
    // Each profile has a separate cart.
    const unsubscribe = authenticationBloc().subscribe((before, now) => {
      if (before.status === now.status && before.user?.profileId === now.user?.profileId) return
      this.updateCartTotal(0)
      this.fetchCartTotal()
    })
    this.onClose(unsubscribe)
  }

  fetchCartTotal(): void {
    this.add(new CartTotalFetched())
  }

  updateCartTotal(count: number): void {
    this.add(new CartTotalUpdated({ count }))
  }

  private async onCartTotalFetched(_: CartTotalFetched, emit: Emit<CartTotalState>) {
    if (userRepository.getToken() === null) return
    this.version += 1
    const requestVersion = this.version
    const { isSuccess, data } = await this.marketplace.getCartTotalItems()
    if (isSuccess && data?.items != null && requestVersion === this.version) emit({ items: data.items })
  }

  private onCartTotalUpdated({ count }: CartTotalUpdated, emit: Emit<CartTotalState>) {
    this.version += 1
    emit({ items: count })
  }
}

export const cartTotalBloc = shared(() => new CartTotalBloc())
