import { Bloc, EventOf, shared } from '../core/bloc'

export class SessionUpdated extends EventOf<SessionBloc, { couponCode?: string | null }> {}

type SessionState = { readonly couponCode: string | null }

/** Keeps the coupon of a link until its user is signed in and the shop can apply it. */
class SessionBloc extends Bloc<SessionState> {
  constructor() {
    super({ couponCode: null })
    this.on(SessionUpdated, ({ couponCode = null }, emit) => emit({ couponCode }))
  }
}

/** The one controller that keeps the coupon; every screen shares it. */
export const sessionBloc = shared(() => new SessionBloc())
