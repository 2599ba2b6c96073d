import { isEmailTaken } from '../../../api/accounts/account_repository'
import { answerConsents } from '../../../api/accounts/consent'
import { CareRepository } from '../../../api/care/care_repository'
import { accepted, send } from '../../../api/load_and_send'
import { RetriableRequest } from '../../../api/lost_response'
import { AuthenticationRepository } from '../../../authentication/authentication_repository'
import type { SignedIn } from '../../../authentication/member_session'
import { findNewAccount, type NewMember } from '../../../authentication/new_account'
import type { Emit } from '../../../core/bloc'
import { dayText, parseBirthdate } from '../../../core/server_date'
import type { CarePackage } from '../../../session/care_package'
import { canContinue, emptySignUp, RegisterContinued, SignUpBloc, type SignUpState } from '../sign_up_bloc'
import { emptyVoucherForm, signInWithVoucher, type VoucherFormState } from './sign_in_with_voucher'

export type RegisterState = SignUpState &
  VoucherFormState & {
    /** True if the server created the account but returned no token. */
    readonly needsSignIn: boolean
  }

/** Creates an account for a customer with a Care voucher, and signs the customer in. */
export class RegisterBloc extends SignUpBloc<RegisterState> {
  /** If a later step fails, the next attempt reuses this account. */
  private createdAccount: { readonly email: string; readonly member: SignedIn } | null = null
  private readonly accountRequest = new RetriableRequest()

  constructor(
    private readonly packageName: CarePackage | null,
    private readonly care = new CareRepository(),
    private readonly authentication = new AuthenticationRepository(),
  ) {
    super({ ...emptySignUp, ...emptyVoucherForm, needsSignIn: false })
    this.on(RegisterContinued, this.onContinued, 'droppable')
  }

  private onContinued(_: RegisterContinued, emit: Emit<RegisterState>) {
    const { firstname, lastname, birthdate, email, password, confirmPassword } = this.state
    const inputs = [firstname, lastname, birthdate, email, password, confirmPassword]
    const isValid = inputs.every(({ error }) => error === null)
    if (!isValid || !canContinue(this.state)) return emit({ status: 'invalid' })

    const newMember = {
      email: email.value,
      password: password.value,
      firstName: firstname.value,
      lastName: lastname.value,
    }
    const signUp = async () => {
      if (this.createdAccount?.email !== email.value) {
        const member = await this.accountRequest.run(
          async () => accepted(await this.createAccount(newMember)),
          (wasUnanswered) => findNewAccount(this.authentication, newMember, wasUnanswered),
          email.value,
        )
        if (!member?.token) return { needsSignIn: true }
        this.createdAccount = { email: email.value, member }
      }
      return {
        packageData: await signInWithVoucher(this.createdAccount.member, this.packageName, this),
        needsSignIn: false,
      }
    }
    return send(emit, signUp, (error) => ({ isEmailTaken: isEmailTaken(error) }))
  }

  private async createAccount(newMember: NewMember) {
    const { birthdate, consents, acceptedConsents } = this.state
    const date = parseBirthdate(birthdate.value)
    if (!date) throw new Error('The birth date is missing')
    const person = { ...newMember, birthDate: dayText(date) }
    return this.care.registerAccountFromActivationCode(person, answerConsents(consents, acceptedConsents))
  }
}
