import { type ConsentData, isMainConsentGiven } from '../../api/accounts/consent'
import { ConsentRepository } from '../../api/accounts/consent_repository'
import { accepted, type FailureReason, loadPage } from '../../api/load_and_send'
import type { ApiStatus } from '../../api/reply'
import { Bloc, type Emit, type EventMode, EventOf } from '../../core/bloc'
import type { FormStatus } from '../../ui/inputs/input'
import { Birthdate, ConfirmPassword, Email, Firstname, Lastname, Password } from '../../ui/inputs/inputs'

interface AnySignUpBloc {
  readonly state: SignUpState
}

export class RegisterPageLoaded extends EventOf<AnySignUpBloc> {}
export class RegisterFirstnameChanged extends EventOf<AnySignUpBloc, { text: string }> {}
export class RegisterLastnameChanged extends EventOf<AnySignUpBloc, { text: string }> {}
export class RegisterEmailChanged extends EventOf<AnySignUpBloc, { text: string }> {}
export class RegisterPasswordChanged extends EventOf<AnySignUpBloc, { text: string }> {}
export class RegisterConfirmPasswordChanged extends EventOf<AnySignUpBloc, { text: string }> {}
export class RegisterBirthdateChanged extends EventOf<AnySignUpBloc, { text: string }> {}
export class RegisterConsentsChanged extends EventOf<AnySignUpBloc, { acceptedKeys: readonly string[] }> {}
export class RegisterContinued extends EventOf<AnySignUpBloc> {}

const fields = {
  firstname: Firstname.pure,
  lastname: Lastname.pure,
  birthdate: Birthdate.pure,
  email: Email.pure,
  password: Password.pure,
  confirmPassword: ConfirmPassword.pure,
}

export type SignUpState = Readonly<typeof fields> & {
  readonly pageStatus: ApiStatus
  readonly consents: readonly ConsentData[]
  readonly acceptedConsents: readonly string[]
  readonly status: FormStatus
  readonly errorMessage: FailureReason
  /** Only updated when the sign-up fails. */
  readonly isEmailTaken: boolean
}

export const emptySignUp: SignUpState = {
  ...fields,
  pageStatus: 'initial',
  consents: [],
  acceptedConsents: [],
  status: 'pure',
  errorMessage: '',
  isEmailTaken: false,
}

export const canContinue = ({ consents, acceptedConsents }: SignUpState): boolean =>
  isMainConsentGiven(consents, acceptedConsents)

/** Base class for all sign-up forms. Subclasses handle `RegisterContinued`. */
export abstract class SignUpBloc<State extends SignUpState> extends Bloc<State> {
  constructor(initialState: State) {
    super(initialState)
    this.onCommon(RegisterPageLoaded, this.onPageLoaded, 'restartable')
    this.onCommon(RegisterFirstnameChanged, ({ text }, emit) => emit({ firstname: Firstname.dirty(text) }))
    this.onCommon(RegisterLastnameChanged, ({ text }, emit) => emit({ lastname: Lastname.dirty(text) }))
    this.onCommon(RegisterBirthdateChanged, ({ text }, emit) => emit({ birthdate: Birthdate.dirty(text) }))
    this.onCommon(RegisterEmailChanged, ({ text }, emit) => emit({ email: Email.dirty(text) }))
    this.onCommon(RegisterPasswordChanged, ({ text }, emit) =>
      emit({
        password: Password.dirty(text),
        confirmPassword: ConfirmPassword.dirty(this.state.confirmPassword.value, text),
      }),
    )
    this.onCommon(RegisterConfirmPasswordChanged, ({ text }, emit) =>
      emit({ confirmPassword: ConfirmPassword.dirty(text, this.state.password.value) }),
    )
    this.onCommon(RegisterConsentsChanged, ({ acceptedKeys }, emit) => emit({ acceptedConsents: acceptedKeys }))
  }

  private onPageLoaded(_: RegisterPageLoaded, emit: Emit<SignUpState>) {
    return loadPage(emit, async () => {
      const consents = accepted(await new ConsentRepository().getConsent())
      if (consents.length === 0) throw new Error('The server returned no consents')
      return { consents }
    })
  }

  private onCommon<Event extends EventOf<this>>(
    eventClass: new (...values: never[]) => Event,
    handler: (event: Event, emit: Emit<SignUpState>) => void | Promise<void>,
    mode?: EventMode,
  ): void {
    // This type cast is safe, because every `State` has all fields of `SignUpState`.
    this.on(eventClass, (event, emit) => handler.call(this, event, emit as Emit<SignUpState>), mode)
  }
}
