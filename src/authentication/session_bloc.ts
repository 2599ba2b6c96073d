import { Bloc, EventOf, shared } from '../core/bloc'

export class SessionUpdated extends EventOf<SessionBloc, { couponCode?: string | null }> {}

type SessionState = { readonly couponCode: string | null }

/** Stores the coupon code of a link until the user has signed in. */
class SessionBloc extends Bloc<SessionState> {
  constructor() {
    super({ couponCode: null })
    this.on(SessionUpdated, ({ couponCode = null }, emit) => emit({ couponCode }))
  }
}

export const sessionBloc = shared(() => new SessionBloc())
