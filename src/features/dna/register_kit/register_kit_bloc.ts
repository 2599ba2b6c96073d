import { type Account, analyticsOf } from '../../../api/accounts/account'
import { AccountRepository } from '../../../api/accounts/account_repository'
import type { ConsentData } from '../../../api/accounts/consent'
import { ConsentRepository } from '../../../api/accounts/consent_repository'
import type { ValidateKitData } from '../../../api/accounts/kit'
import { accepted, type FailureReason, load, loadPage, send, withStatusField } from '../../../api/load_and_send'
import { sendOrFind } from '../../../api/lost_response'
import type { ApiStatus, Reply } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { cancelDebounced, debounce } from '../../../core/debounce'
import { wait } from '../../../core/wait'
import { continueWithProfile } from '../../../state/profile_switch'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt, logError } from '../../../telemetry/error_log'
import { type Input, statusOf, type ValidationError } from '../../../ui/inputs/input'
import { KitId } from '../../../ui/inputs/inputs'
import {
  detailsOf,
  emptyPerson,
  inputsFromAnswers,
  inputsOf,
  PersonChanged,
  type PersonForm,
  personFromAccount,
} from '../../../ui/inputs/person_form'
import type { RegisterKitArguments, SelectUsing } from '../route_arguments'

export class RegisterKitLoad extends EventOf<RegisterKitBloc> {}
export class ConsentsFetched extends EventOf<RegisterKitBloc> {}
export class SelectUsingChanged extends EventOf<RegisterKitBloc, { selectedUsing: SelectUsing }> {}
/** `kitId` is the kit code from the box. */
export class RegisterKitIdChanged extends EventOf<RegisterKitBloc, { kitId: string }> {}
class RegisterKitChecked extends EventOf<RegisterKitBloc, { kitId: string }> {}
/** `consents` contains the keys of all accepted consents. */
export class ConsentsChanged extends EventOf<RegisterKitBloc, { consents: readonly string[] }> {}
export class RegisterKitSubmitted extends EventOf<RegisterKitBloc> {}

const unchecked = { kitCheckStatus: 'initial', kitCheckError: null, kitCheckMessage: null, kitData: null } as const

export type RegisterKitState = PersonForm & {
  readonly pageStatus: ApiStatus
  readonly errorMessage: FailureReason
  readonly selectUsing: SelectUsing
  /** Profile that gets the kit. Null if the registration creates a new profile. */
  readonly profile: Account | null
  readonly kitId: Input
  readonly kitCheckStatus: ApiStatus
  readonly kitCheckError: ValidationError | null
  /** The server's reason if the app has no text for it. */
  readonly kitCheckMessage: string | null
  /** Package of the kit. Null until the code has been checked. */
  readonly kitData: ValidateKitData | null
  readonly consentsStatus: ApiStatus
  readonly consentsError: FailureReason
  readonly consents: readonly ConsentData[]
  readonly acceptedConsents: readonly string[]
  /** True if the member's own profile has a kit. A new kit must then be for another person. */
  readonly hasMainKit: boolean
  /** True if any profile of the account has a kit. */
  readonly hasKit: boolean
  /** True if the form does not ask for the blood group. */
  readonly disableAtRegisterKit: boolean
  /** Package of the registered kit. Null before the registration. */
  readonly packageId: number | null
  readonly packageName: string | null
}

export const isAcceptTerms = ({ consentsStatus, consents, acceptedConsents }: RegisterKitState): boolean =>
  consentsStatus === 'success' && consents.every(({ key }) => key === null || acceptedConsents.includes(key))

const KIT_CHECK = 'validate-kit-input'

export class RegisterKitBloc extends Bloc<RegisterKitState> {
  /** Profiles that can get the kit. If `other` is null, the registration creates a new profile. */
  private profiles: { readonly [Owner in SelectUsing]: Account | null } = { itMe: null, other: null }

  constructor(
    private readonly args: RegisterKitArguments = {},
    private readonly accounts = new AccountRepository(),
    private readonly consents = new ConsentRepository(),
  ) {
    super({
      ...emptyPerson,
      ...unchecked,
      status: 'pure',
      pageStatus: 'initial',
      errorMessage: '',
      selectUsing: 'other',
      profile: null,
      ethnicityData: null,
      kitId: KitId.pure,
      consentsStatus: 'initial',
      consentsError: '',
      consents: [],
      acceptedConsents: [],
      hasMainKit: false,
      hasKit: false,
      disableAtRegisterKit: false,
      packageId: null,
      packageName: null,
    })
    this.on(RegisterKitLoad, this.onLoad, 'restartable')
    this.on(ConsentsFetched, this.onConsentsFetched, 'restartable')
    this.on(SelectUsingChanged, this.onSelectUsingChanged)
    this.on(PersonChanged, ({ answers }, emit) => emit(inputsFromAnswers(answers)))
    this.on(RegisterKitIdChanged, this.onKitIdChanged)
    this.on(RegisterKitChecked, this.onKitChecked)
    this.on(ConsentsChanged, ({ consents }, emit) => emit({ acceptedConsents: consents }))
    this.on(RegisterKitSubmitted, this.onSubmitted, 'droppable')
    this.onClose(() => cancelDebounced(KIT_CHECK))
  }

  private onLoad(_: RegisterKitLoad, emit: Emit<RegisterKitState>) {
    return loadPage(emit, async () => {
      const { selectUsing = 'itMe', profileId = null } = this.args
      const [member, requestedProfile, profiles, ethnicityData, disableAtRegisterKit] = await Promise.all([
        this.getMember(),
        profileId === null ? null : this.accounts.getAccountByProfileId(profileId).then(accepted),
        this.accounts.getProfiles(),
        this.accounts.getEthnicity(),
        this.isBloodGroupHidden(),
      ])
      const hasMainKit = member?.kitId != null
      const isOpenedByMember = member !== null && profileId === member.profileId
      // Each profile can have only one kit.
      const needsNewProfile = isOpenedByMember || requestedProfile?.kitId != null
      this.profiles = { itMe: member, other: needsNewProfile ? null : requestedProfile }
      const isForMember = profileId === null ? selectUsing === 'itMe' : isOpenedByMember
      return {
        ...this.formFor(isForMember && member && !hasMainKit ? 'itMe' : 'other'),
        hasMainKit,
        hasKit: profiles.isSuccess && profiles.data.some(({ kitId }) => kitId !== null),
        ethnicityData,
        disableAtRegisterKit,
      }
    })
  }

  private onConsentsFetched(_: ConsentsFetched, emit: Emit<RegisterKitState>) {
    return load(withStatusField('consentsStatus', emit, 'consentsError'), async () => ({
      consents: accepted(await this.consents.getConsentsForRegisterKit()),
    }))
  }

  /** Resolves to null if the account has no profile yet. */
  private async getMember(): Promise<Account | null> {
    const { isSuccess, data } = await this.accounts.getAccount()
    return isSuccess ? data : null
  }

  private async isBloodGroupHidden(): Promise<boolean> {
    const reply = await attempt(() => this.accounts.getConfigABO('disableAtRegisterKit'))
    if (reply && !reply.isSuccess) void logError('users/configurations')
    return reply?.data ?? false
  }

  private onSelectUsingChanged({ selectedUsing }: SelectUsingChanged, emit: Emit<RegisterKitState>) {
    const { selectUsing, hasMainKit } = this.state
    if (selectedUsing === selectUsing || (selectedUsing === 'itMe' && hasMainKit)) return
    emit({ ...this.formFor(selectedUsing), ...unchecked, kitId: KitId.pure, status: 'pure' })
  }

  private formFor(selectUsing: SelectUsing) {
    const profile = this.profiles[selectUsing]
    return { selectUsing, profile, ...(profile ? personFromAccount(profile) : emptyPerson) }
  }

  private onKitIdChanged({ kitId }: RegisterKitIdChanged, emit: Emit<RegisterKitState>) {
    if (kitId === this.state.kitId.value && this.state.kitCheckStatus === 'success') return
    emit({ ...unchecked, kitId: KitId.dirty(kitId) })
    debounce(KIT_CHECK, () => this.add(new RegisterKitChecked({ kitId })))
  }

  private async onKitChecked({ kitId }: RegisterKitChecked, emit: Emit<RegisterKitState>) {
    const isStillEntered = () => this.state.kitId.value === kitId
    if (!kitId || !isStillEntered() || this.state.kitCheckStatus !== 'initial') return
    emit({ kitCheckStatus: 'inProgress' })
    const reply = await attempt(() => this.accounts.validateKit(kitId))
    if (!isStillEntered()) return
    if (reply?.isSuccess) return emit({ kitCheckStatus: 'success', kitData: reply.data })
    emit({ kitCheckStatus: 'failure', ...(reply ? kitCheckErrorOf(reply) : { kitCheckError: NO_RESPONSE }) })
  }

  private onSubmitted(_: RegisterKitSubmitted, emit: Emit<RegisterKitState>) {
    const { kitId, disableAtRegisterKit, selectUsing, profile, ethnicity } = this.state
    const isComplete = statusOf(kitId, ...inputsOf(this.state, !disableAtRegisterKit)) === 'valid'
    if (!isComplete || !isAcceptTerms(this.state)) return emit({ status: 'invalid' })

    const kit = {
      ...detailsOf(this.state),
      biologicalSex: profile?.biologicalSex ?? null,
      profileId: profile?.profileId ?? null,
      kitCode: kitId.value,
      isMainKit: selectUsing === 'itMe',
    }
    const register = async () => {
      const owner = accepted(await this.accounts.registerKit(kit, ethnicity))
      if (owner?.profileId == null) throw new Error('The response contains no profile')
      return owner
    }
    // If the response gets lost, the server refuses the next try, because the kit is already registered.
    const findOwner = async () => {
      const isOwner = ({ profileId, kitCode, firstName }: Account) =>
        kitCode === kitId.value.trim() && (profileId === kit.profileId || firstName === kit.firstName?.trim())
      return accepted(await this.accounts.getProfiles()).find(isOwner) ?? null
    }
    return send(emit, async () => this.finish(await sendOrFind(register, findOwner)))
  }

  private async finish(owner: Account): Promise<Partial<RegisterKitState>> {
    const { packageId, packageName } = owner
    if (packageName) void analyticsRepository.logRegisterKitEvent(analyticsOf(owner))
    await wait(1000)
    await continueWithProfile(owner, this, { accounts: this.accounts })
    return { packageId, packageName }
  }
}

const reasons: Readonly<Record<string, ValidationError>> = {
  KIT_NOT_FOUND: 'validation.kitValidation.KIT_NOT_FOUND',
  KIT_ALREADY_REGISTERED: 'validation.kitValidation.KIT_ALREADY_REGISTERED',
}

function kitCheckErrorOf({ code, message }: Reply<unknown>): Partial<RegisterKitState> {
  const kitCheckError = reasons[code ?? '']
  if (!kitCheckError && message) return { kitCheckMessage: message }
  return { kitCheckError: kitCheckError ?? 'validation.kitValidation.other' }
}

export const NO_RESPONSE = 'validation.kitValidation.noAnswer'
