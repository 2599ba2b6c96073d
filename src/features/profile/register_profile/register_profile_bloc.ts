import type { Account } from '../../../api/accounts/account'
import { AccountRepository } from '../../../api/accounts/account_repository'
import { isSamePerson, personRequest, runForProfile } from '../../../api/accounts/profile_requests'
import { type FailureReason, loadPage, send } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { continueWithProfile } from '../../../state/profile_switch'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { statusOf } from '../../../ui/inputs/input'
import {
  detailsOf,
  emptyPerson,
  inputsFromAnswers,
  inputsOf,
  PersonChanged,
  type PersonForm,
} from '../../../ui/inputs/person_form'

export class RegisterProfileLoad extends EventOf<RegisterProfileBloc> {}
/** `isAnother` is true if the user confirms to add a person, although an earlier attempt may have added one. */
export class RegisterProfileSubmitted extends EventOf<RegisterProfileBloc, { isAnother?: boolean }> {}

export type RegisterProfileState = PersonForm & {
  readonly pageStatus: ApiStatus
  readonly errorMessage: FailureReason
  /** True if an earlier attempt may still add a person. */
  readonly isUnclear: boolean
  /** The person that an earlier attempt has added, if the form now contains other data. */
  readonly addedBefore: Account | null
}

/** Adds a family member to the account, and switches to the new profile. */
export class RegisterProfileBloc extends Bloc<RegisterProfileState> {
  constructor(private readonly accounts = new AccountRepository()) {
    super({
      ...emptyPerson,
      ethnicityData: null,
      status: 'pure',
      pageStatus: 'initial',
      errorMessage: '',
      isUnclear: false,
      addedBefore: null,
    })
    this.on(RegisterProfileLoad, this.onLoad, 'restartable')
    this.on(PersonChanged, ({ answers }, emit) => emit(inputsFromAnswers(answers)))
    this.on(RegisterProfileSubmitted, this.onSubmitted, 'droppable')
  }

  private onLoad(_: RegisterProfileLoad, emit: Emit<RegisterProfileState>) {
    return loadPage(emit, async () => ({ ethnicityData: await this.accounts.getEthnicity() }))
  }

  private onSubmitted({ isAnother }: RegisterProfileSubmitted, emit: Emit<RegisterProfileState>) {
    if (statusOf(...inputsOf(this.state)) !== 'valid') return emit({ status: 'invalid' })

    const person = { ...detailsOf(this.state), biologicalSex: null }
    const { ethnicity } = this.state
    const request = personRequest(this.accounts)
    const add = async () => {
      if (isAnother) await request.forget()
      const { result: record, isEarlier } = await runForProfile(request, () =>
        this.accounts.registerProfile(person, ethnicity),
      )
      if (isEarlier && !isSamePerson(record, person)) return { addedBefore: record }
      void analyticsRepository.logRegisterProfileEvent(record.profileId ?? 0)
      await wait(1000)
      await continueWithProfile(record, this, { accounts: this.accounts })
      return { addedBefore: null }
    }
    return send(emit, add, () => ({ isUnclear: request.isUnclear }))
  }
}
