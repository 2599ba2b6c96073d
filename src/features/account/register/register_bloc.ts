import { AccountRepository, isEmailTaken } from '../../../api/accounts/account_repository'
import { answerConsents } from '../../../api/accounts/consent'
import { accepted, send } from '../../../api/load_and_send'
import { sendOrFind } from '../../../api/lost_response'
import { AuthenticationRepository } from '../../../authentication/authentication_repository'
import { createGuestAccount } from '../../../authentication/guest_account'
import { type Emit, EventOf } from '../../../core/bloc'
import { parseBirthdate } from '../../../core/server_date'
import { wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { logError } from '../../../telemetry/error_log'
import { Gender, Height, Phone, Weight } from '../../../ui/inputs/inputs'
import { parseNumber } from '../../../ui/inputs/person_form'
import type { RegisterPageArguments } from '../route_arguments'
import { canContinue, emptySignUp, RegisterContinued, SignUpBloc, type SignUpState } from '../sign_up_bloc'

/** `text` is "male" or "female". */
export class RegisterGenderChanged extends EventOf<RegisterBloc, { text: string }> {}
export class RegisterHeightChanged extends EventOf<RegisterBloc, { text: string }> {}
export class RegisterWeightChanged extends EventOf<RegisterBloc, { text: string }> {}
export class RegisterPhoneChanged extends EventOf<RegisterBloc, { text: string }> {}

const fields = { gender: Gender.pure, height: Height.pure, weight: Weight.pure, phone: Phone.pure }
export type RegisterState = SignUpState & Readonly<typeof fields>

/** Creates an account. The user has to confirm the email address before signing in. */
export class RegisterBloc extends SignUpBloc<RegisterState> {
  constructor(
    private readonly source: RegisterPageArguments = {},
    private readonly accounts = new AccountRepository(),
    private readonly authentication = new AuthenticationRepository(),
  ) {
    super({ ...emptySignUp, ...fields })
    this.on(RegisterGenderChanged, ({ text }, emit) => emit({ gender: Gender.dirty(text) }))
    this.on(RegisterHeightChanged, ({ text }, emit) => emit({ height: Height.dirty(text) }))
    this.on(RegisterWeightChanged, ({ text }, emit) => emit({ weight: Weight.dirty(text) }))
    this.on(RegisterPhoneChanged, ({ text }, emit) => emit({ phone: Phone.dirty(text) }))
    this.on(RegisterContinued, this.onContinued, 'droppable')
  }

  private async onContinued(_: RegisterContinued, emit: Emit<RegisterState>) {
    emit({ status: 'submissionInProgress' })
    await wait(300)
    if (!this.isFormValid() || !canContinue(this.state)) return emit({ status: 'invalid' })

    const signUp = async () => {
      await sendOrFind<unknown>(
        async () => accepted(await this.createAccount()),
        async () => (await this.isAccountCreated()) || null,
        1,
      )
      this.logSignUp()
      if (userRepository.isGuest) await this.replaceGuestAccount()
    }
    return send(emit, signUp, (error) => ({ isEmailTaken: isEmailTaken(error) }))
  }

  private isFormValid(): boolean {
    const { firstname, lastname, gender, birthdate, height, weight, phone, email, password, confirmPassword } =
      this.state
    const inputs = [firstname, lastname, gender, birthdate, height, weight, phone, email, password, confirmPassword]
    return inputs.every(({ error }) => error === null)
  }

  private createAccount() {
    const { firstname, lastname, gender, birthdate, height, weight, phone, email, password } = this.state
    const { consents, acceptedConsents } = this.state
    const person = {
      firstName: firstname.value,
      lastName: lastname.value,
      gender: gender.value,
      birthDate: parseBirthdate(birthdate.value) ?? null,
      height: parseNumber(height.value),
      weight: parseNumber(weight.value),
      phone: phone.value,
      email: email.value,
      password: password.value,
    }
    const { campaignId = null } = this.source
    return this.accounts.createAccount(person, answerConsents(consents, acceptedConsents), campaignId)
  }

  private logSignUp(): void {
    const { campaignId = null, signUpMethod } = this.source
    void analyticsRepository.logSignUpEvent(signUpMethod)
    if (campaignId !== null) void analyticsRepository.logCampaignDetails(String(campaignId))
  }

  /**
   * Tries to sign in. The error "USER_NOT_VERIFIED" means that the account exists, but the user has not confirmed the
   * email address yet.
   */
  private async isAccountCreated(): Promise<boolean> {
    const { email, password } = this.state
    const { code } = await this.authentication.logInWithEmail(email.value, password.value)
    return code === 'USER_NOT_VERIFIED'
  }

  /** Creates another guest account for this device, because the old one now belongs to the new member. */
  private async replaceGuestAccount(): Promise<void> {
    try {
      await userRepository.update(await createGuestAccount())
      await wait(100)
    } catch (error) {
      void logError(error)
    }
  }
}
