import type { Account } from '../../../api/accounts/account'
import { AccountRepository, type ProfileDetails } from '../../../api/accounts/account_repository'
import { accepted, type FailureReason, loadPage, send } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { memberPurse, type ServerRecord, SingleRequest, Unconfirmed } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { dayText } from '../../../core/server_date'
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
/** `isAgreed` is true if the user wants to add the person, even if an earlier attempt may have done so. */
export class RegisterProfileSubmitted extends EventOf<RegisterProfileBloc, { isAgreed?: boolean }> {}

export type RegisterProfileState = PersonForm & {
  readonly pageStatus: ApiStatus
  readonly errorMessage: FailureReason
  /** True if the user must decide whether to add the person, because an earlier attempt may still add one. */
  readonly isUnconfirmed: boolean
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
      isUnconfirmed: false,
    })
    this.on(RegisterProfileLoad, this.onLoad, 'restartable')
    this.on(PersonChanged, ({ answers }, emit) => emit(inputsFromAnswers(answers)))
    this.on(RegisterProfileSubmitted, this.onSubmitted, 'droppable')
  }

  private onLoad(_: RegisterProfileLoad, emit: Emit<RegisterProfileState>) {
    return loadPage(emit, async () => ({ ethnicityData: await this.accounts.getEthnicity() }))
  }

  private onSubmitted({ isAgreed }: RegisterProfileSubmitted, emit: Emit<RegisterProfileState>) {
    if (statusOf(...inputsOf(this.state)) !== 'valid') return emit({ status: 'invalid' })

    const person = { ...detailsOf(this.state), biologicalSex: null }
    const add = async () => {
      const added = await this.addPerson(person, isAgreed)
      void analyticsRepository.logRegisterProfileEvent(added.profileId ?? 0)
      await wait(1000)
      await continueWithProfile(added, this, { accounts: this.accounts })
    }
    return send(emit, add, (error) => ({ isUnconfirmed: error instanceof Unconfirmed }))
  }

  private async addPerson(person: ProfileDetails, isAgreed = false): Promise<Account> {
    // Names must not be stored on the phone. So after a lost response, this looks for the person in the form.
    const find = async () => {
      const profiles = accepted(await this.accounts.getProfiles())
      return profiles.filter((profile) => isSamePerson(profile, person)).map(recordOf)
    }
    // If the user closes the form, the list of profiles shows the new person.
    const request = new SingleRequest(memberPurse('people'), find, { isClosed: false })
    const { ethnicity } = this.state
    const register = async () => {
      const added = accepted(await this.accounts.registerProfile(person, ethnicity))
      if (added?.profileId == null) throw new Error('The response contains no profile')
      return recordOf(added)
    }
    try {
      return (await request.run(null, register, { isAgreed })).result
    } catch (error) {
      if (error instanceof Unconfirmed && error.result) return error.result
      throw error
    }
  }
}

const recordOf = (profile: Account): ServerRecord<Account> => ({ outcome: 'done', result: profile })

const isSamePerson = (profile: Account, { firstName, lastName, birthDate }: ProfileDetails): boolean =>
  profile.firstName === firstName?.trim() &&
  profile.lastName === lastName?.trim() &&
  (profile.birthDate && dayText(profile.birthDate)) === (birthDate && dayText(birthDate))
