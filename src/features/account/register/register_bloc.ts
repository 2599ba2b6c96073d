import { AccountRepository } from '../../../api/accounts/account_repository'
import { answerConsents, type ConsentData, isMainConsentGiven } from '../../../api/accounts/consent'
import { ConsentRepository } from '../../../api/accounts/consent_repository'
import { PublicAccountRepository } from '../../../api/guests/public_account_repository'
import type { ApiStatus } from '../../../api/reply'
import { createGuestAccount } from '../../../authentication/guest_account'
import { Bloc, type Emit } from '../../../core/bloc'
import { initLogger } from '../../../core/console_log'
import { birthdateText, parseBirthdate, type ServerDate } from '../../../core/server_date'
import { wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { type FormStatus, statusOf } from '../../../ui/inputs/input'
import {
  Birthdate,
  ConfirmPassword,
  Email,
  Firstname,
  Gender,
  Height,
  Lastname,
  Password,
  Phone,
  Weight,
} from '../../../ui/inputs/inputs'
import type { RegisterPageArguments } from '../route_arguments'

export class RegisterPageLoaded {}

class TextChanged {
  constructor(readonly text: string) {}
}
export class RegisterFirstnameChanged extends TextChanged {}
export class RegisterLastnameChanged extends TextChanged {}
/** "male" or "female". */
export class RegisterGenderChanged extends TextChanged {}
export class RegisterHeightChanged extends TextChanged {}
export class RegisterWeightChanged extends TextChanged {}
export class RegisterPhoneChanged extends TextChanged {}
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
  gender: Gender.pure,
  birthdate: Birthdate.pure,
  height: Height.pure,
  weight: Weight.pure,
  phone: Phone.pure,
  email: Email.pure,
  password: Password.pure,
  confirmPassword: ConfirmPassword.pure,
}

export type RegisterState = Readonly<typeof fields> & {
  /** How far the consents are; there is no form without them. */
  readonly pageStatus: ApiStatus
  readonly consents: readonly ConsentData[]
  /** Their keys. */
  readonly acceptedConsents: readonly string[]
  readonly status: FormStatus
  /** Why the server has refused; empty when there was no answer. */
  readonly errorMessage: string
}

const log = initLogger('RegisterBloc')

/** Makes an account for the DNA app. Its owner has to confirm the e-mail address before signing in. */
export class RegisterBloc extends Bloc<RegisterState> {
  constructor(
    private readonly source: RegisterPageArguments = {},
    private readonly accounts = new AccountRepository(),
    private readonly consents = new ConsentRepository(),
    private readonly guests = new PublicAccountRepository(),
  ) {
    super({ ...fields, pageStatus: 'initial', consents: [], acceptedConsents: [], status: 'pure', errorMessage: '' })
    this.on(RegisterPageLoaded, this.onPageLoaded, 'restartable')
    this.on(RegisterFirstnameChanged, ({ text }, emit) => emit({ firstname: Firstname.dirty(text) }))
    this.on(RegisterLastnameChanged, ({ text }, emit) => emit({ lastname: Lastname.dirty(text) }))
    this.on(RegisterGenderChanged, ({ text }, emit) => emit({ gender: Gender.dirty(text) }))
    this.on(RegisterBirthdateChanged, ({ date }, emit) => emit({ birthdate: Birthdate.dirty(birthdateText(date)) }))
    this.on(RegisterHeightChanged, ({ text }, emit) => emit({ height: Height.dirty(text) }))
    this.on(RegisterWeightChanged, ({ text }, emit) => emit({ weight: Weight.dirty(text) }))
    this.on(RegisterPhoneChanged, ({ text }, emit) => emit({ phone: Phone.dirty(text) }))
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
    emit({ status: 'submissionInProgress' })
    await wait(300)
    const { consents, acceptedConsents } = this.state
    const status = this.check()
    if (status !== 'valid' || !isMainConsentGiven(consents, acceptedConsents)) return emit({ status })

    try {
      const { isSuccess, message } = await this.createAccount()
      if (!isSuccess) return emit({ status: 'submissionFailure', errorMessage: message ?? '' })
    } catch {
      return emit({ status: 'submissionFailure', errorMessage: '' })
    }
    if (userRepository.isGuest) await this.renewGuest()
    emit({ status: 'submissionSuccess' })
  }

  /** A form that nobody touched is incomplete, too. */
  private check(): FormStatus {
    const { firstname, lastname, gender, birthdate, height, weight, phone, email, password } = this.state
    const confirmPassword = ConfirmPassword.dirty(this.state.confirmPassword.value, password.value)
    return statusOf(firstname, lastname, gender, birthdate, height, weight, phone, email, password, confirmPassword)
  }

  private async createAccount() {
    const { firstname, lastname, gender, birthdate, height, weight, phone, email, password } = this.state
    const { consents, acceptedConsents } = this.state
    const { campaignId = null, signUpMethod } = this.source
    const person = {
      firstName: firstname.value,
      lastName: lastname.value,
      gender: gender.value,
      birthDate: parseBirthdate(birthdate.value) ?? null,
      height: numberIn(height.value),
      weight: numberIn(weight.value),
      phone: phone.value,
      email: email.value,
      password: password.value,
    }
    const reply = await this.accounts.createAccount(person, answerConsents(consents, acceptedConsents), campaignId)
    if (reply.isSuccess) {
      void analyticsRepository.logSignUpEvent(signUpMethod)
      if (campaignId !== null) void analyticsRepository.logCampaignDetails(String(campaignId))
    }
    return reply
  }

  /** What the guest did so far belongs to the new member. The account is there, also when this fails. */
  private async renewGuest(): Promise<void> {
    try {
      await userRepository.update(await createGuestAccount(this.guests))
      await wait(100)
    } catch (error) {
      log.error(`The guest account was not renewed: ${error}`)
    }
  }
}

function numberIn(text: string): number | null {
  const number = Number(text)
  return Number.isFinite(number) ? number : null
}
