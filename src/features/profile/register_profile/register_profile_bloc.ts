import { AccountRepository } from '../../../api/accounts/account_repository'
import { personRequest, runForProfile } from '../../../api/accounts/profile_requests'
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
export class RegisterProfileSubmitted extends EventOf<RegisterProfileBloc> {}

export type RegisterProfileState = PersonForm & {
  readonly pageStatus: ApiStatus
  readonly errorMessage: FailureReason
}

/** Adds a family member to the account, and switches to the new profile. */
export class RegisterProfileBloc extends Bloc<RegisterProfileState> {
  constructor(private readonly accounts = new AccountRepository()) {
    super({ ...emptyPerson, ethnicityData: null, status: 'pure', pageStatus: 'initial', errorMessage: '' })
    this.on(RegisterProfileLoad, this.onLoad, 'restartable')
    this.on(PersonChanged, ({ answers }, emit) => emit(inputsFromAnswers(answers)))
    this.on(RegisterProfileSubmitted, this.onSubmitted, 'droppable')
  }

  private onLoad(_: RegisterProfileLoad, emit: Emit<RegisterProfileState>) {
    return loadPage(emit, async () => ({ ethnicityData: await this.accounts.getEthnicity() }))
  }

  private onSubmitted(_: RegisterProfileSubmitted, emit: Emit<RegisterProfileState>) {
    if (statusOf(...inputsOf(this.state)) !== 'valid') return emit({ status: 'invalid' })

    const person = { ...detailsOf(this.state), biologicalSex: null }
    const { ethnicity } = this.state
    return send(emit, async () => {
      const record = await runForProfile(personRequest(this.accounts, person), () =>
        this.accounts.registerProfile(person, ethnicity),
      )
      void analyticsRepository.logRegisterProfileEvent(record.profileId ?? 0)
      await wait(1000)
      await continueWithProfile(record, this, { accounts: this.accounts })
    })
  }
}
