import { AccountRepository } from '../../../api/accounts/account_repository'
import { CareConsultationRepository } from '../../../api/care/consultation_repository'
import type { CareAnswerModel, CareInformationAnswerData } from '../../../api/care/questionnaire'
import { accepted, loadPage, send } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'
import { attempt } from '../../../telemetry/error_log'
import type { FormStatus } from '../../../ui/inputs/input'
import {
  type AppointmentInformationInput,
  answersOf,
  emptyForm,
  isComplete,
  pictureIn,
  whatIsKnown,
} from './health_information'

export class InformationPageLoaded extends EventOf<CareInformationBloc> {}
export class InformationChanged extends EventOf<
  CareInformationBloc,
  { answers: Partial<AppointmentInformationInput> }
> {}
export class InformationContinueButtonPressed extends EventOf<CareInformationBloc> {}

export type CareInformationState = {
  /** Of what is known already. */
  readonly pageStatus: ApiStatus
  readonly status: FormStatus
  readonly errorMessage: string | null
  readonly form: AppointmentInformationInput
  /** Where the picture is that the doctor has got before; empty when there is none, null while nobody knows. */
  readonly picture: string | null
  /** Something was typed or chosen, and not sent yet. */
  readonly isChanged: boolean
  /** What the server had when the page was loaded. */
  readonly lastInformationAnswers: readonly CareInformationAnswerData[] | null
  /** What was sent last. */
  readonly informationAnswers: readonly CareAnswerModel[] | null
}

/** The form in which somebody tells the doctor about their health, filled in as far as it is known. */
export class CareInformationBloc extends Bloc<CareInformationState> {
  private readonly profileId = userRepository.profileId ?? 0

  constructor(
    private readonly accounts = new AccountRepository(),
    private readonly consultations = new CareConsultationRepository(),
  ) {
    super({
      pageStatus: 'initial',
      status: 'pure',
      errorMessage: '',
      form: emptyForm,
      picture: null,
      isChanged: false,
      lastInformationAnswers: null,
      informationAnswers: null,
    })
    this.on(InformationPageLoaded, this.onLoaded, 'restartable')
    this.on(InformationChanged, ({ answers }, emit) =>
      emit({ form: { ...this.state.form, ...answers }, isChanged: true }),
    )
    this.on(InformationContinueButtonPressed, this.onContinue, 'droppable')
  }

  private onLoaded(_: InformationPageLoaded, emit: Emit<CareInformationState>) {
    return loadPage(emit, async () => {
      const [account = null, told] = await Promise.all([
        attempt(async () => accepted(await this.accounts.getAccountByProfileId(this.profileId))),
        this.loadWhatWasTold(),
      ])
      // Whoever has begun with an empty form loses none of it.
      const typed = Object.entries(this.state.form).filter(([, answer]) => answer)
      const form = { ...whatIsKnown(told, account, userRepository.gender), ...Object.fromEntries(typed) }
      return { form, picture: pictureIn(told), lastInformationAnswers: told }
    })
  }

  private onContinue(_: InformationContinueButtonPressed, emit: Emit<CareInformationState>) {
    const { form } = this.state
    if (!isComplete(form)) return emit({ status: 'invalid' })
    return send(emit, async () => {
      const picture = this.state.picture ?? (await attempt(async () => pictureIn(await this.loadWhatWasTold()))) ?? ''
      const informationAnswers = answersOf(form, picture)
      accepted(await this.consultations.submitInformation(this.profileId, informationAnswers))
      return { isChanged: false, informationAnswers }
    })
  }

  private async loadWhatWasTold(): Promise<readonly CareInformationAnswerData[]> {
    return accepted(await this.consultations.getLatestInformationAnswers()) ?? []
  }
}
