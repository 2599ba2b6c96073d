import { answerConsents, type ConsentData, isMainConsentGiven } from '../../../api/accounts/consent'
import { ConsentRepository } from '../../../api/accounts/consent_repository'
import { CareRepository } from '../../../api/care/care_repository'
import type { ApiStatus } from '../../../api/reply'
import type { SignedIn } from '../../../authentication/member_session'
import { Bloc, type Emit } from '../../../core/bloc'
import { birthdateText, dayText, parseBirthdate, type ServerDate } from '../../../core/server_date'
import type { CarePackage } from '../../../session/care_package'
import { statusOf } from '../../../ui/inputs/input'
import { Birthdate, ConfirmPassword, Email, Firstname, Lastname, Password } from '../../../ui/inputs/inputs'
import { closed, type Entrance, enter, refused } from './voucher_entrance'

export class RegisterPageLoaded {}

class TextChanged {
  constructor(readonly text: string) {}
}
export class RegisterFirstnameChanged extends TextChanged {}
export class RegisterLastnameChanged extends TextChanged {}
export class RegisterEmailChanged extends TextChanged {}
export class RegisterPasswordChanged extends TextChanged {}
export class RegisterConfirmPasswordChanged extends TextChanged {}
export class RegisterBirthdateChanged {
  constructor(readonly date: ServerDate) {}
}

export class RegisterConsentsChanged {
  constructor(readonly acceptedKeys: readonly string[]) {}
}
export class RegisterContinued {}

const fields = {
  firstname: Firstname.pure,
  lastname: Lastname.pure,
  birthdate: Birthdate.pure,
  email: Email.pure,
  password: Password.pure,
  confirmPassword: ConfirmPassword.pure,
}

export type RegisterState = Readonly<typeof fields> &
  Entrance & {
    /** How far the consents are; there is no form without them. */
    readonly pageStatus: ApiStatus
    readonly consents: readonly ConsentData[]
    /** Their keys. */
    readonly acceptedConsents: readonly string[]
  }

/** Makes an account for somebody who holds a voucher for Care, and signs the new member in. */
export class RegisterBloc extends Bloc<RegisterState> {
  /** The account is there, though what followed has failed: the next try goes on from here. */
  #made: { readonly email: string; readonly member: SignedIn } | null = null

  constructor(
    private readonly packageName: CarePackage | null,
    private readonly care = new CareRepository(),
    private readonly consents = new ConsentRepository(),
  ) {
    super({ ...fields, ...closed, pageStatus: 'initial', consents: [], acceptedConsents: [] })
    this.on(RegisterPageLoaded, this.onPageLoaded, 'restartable')
    this.on(RegisterFirstnameChanged, ({ text }, emit) => emit({ firstname: Firstname.dirty(text) }))
    this.on(RegisterLastnameChanged, ({ text }, emit) => emit({ lastname: Lastname.dirty(text) }))
    this.on(RegisterBirthdateChanged, ({ date }, emit) => emit({ birthdate: Birthdate.dirty(birthdateText(date)) }))
    this.on(RegisterEmailChanged, ({ text }, emit) => emit({ email: Email.dirty(text) }))
    this.on(RegisterPasswordChanged, ({ text }, emit) =>
      emit({
        password: Password.dirty(text),
        confirmPassword: ConfirmPassword.dirty(this.state.confirmPassword.value, text),
      }),
    )
    this.on(RegisterConfirmPasswordChanged, ({ text }, emit) =>
      emit({ confirmPassword: ConfirmPassword.dirty(text, this.state.password.value) }),
    )
    this.on(RegisterConsentsChanged, ({ acceptedKeys }, emit) => emit({ acceptedConsents: acceptedKeys }))
    this.on(RegisterContinued, this.onContinued, 'droppable')
  }

  private async onPageLoaded(_: RegisterPageLoaded, emit: Emit<RegisterState>) {
    emit({ pageStatus: 'inProgress' })
    try {
      const { data } = await this.consents.getConsent()
      emit({ pageStatus: data.length > 0 ? 'success' : 'failure', consents: data })
    } catch {
      emit({ pageStatus: 'failure' })
    }
  }

  private async onContinued(_: RegisterContinued, emit: Emit<RegisterState>) {
    const { firstname, lastname, birthdate, email, password, confirmPassword } = this.state
    const { consents, acceptedConsents } = this.state
    const repeated = ConfirmPassword.dirty(confirmPassword.value, password.value)
    const status = statusOf(firstname, lastname, birthdate, email, password, repeated)
    if (status !== 'valid' || !isMainConsentGiven(consents, acceptedConsents)) return emit({ status })

    emit({ status: 'submissionInProgress' })
    try {
      if (this.#made?.email !== email.value) {
        const { isSuccess, data, message } = await this.createAccount()
        if (!isSuccess || !data) return emit(refused(message))
        this.#made = { email: email.value, member: data }
      }
      emit(await enter(this.#made.member, this.packageName))
    } catch {
      emit(refused(null))
    }
  }

  private async createAccount() {
    const { firstname, lastname, birthdate, email, password, consents, acceptedConsents } = this.state
    const date = parseBirthdate(birthdate.value)
    if (!date) throw new Error('A birth date is needed')
    const person = {
      email: email.value,
      password: password.value,
      firstName: firstname.value,
      lastName: lastname.value,
      birthDate: dayText(date),
    }
    return this.care.registerAccountFromActivationCode(person, answerConsents(consents, acceptedConsents))
  }
}
