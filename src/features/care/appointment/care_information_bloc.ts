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
  prefilledForm,
} from './health_information'

export class InformationPageLoaded extends EventOf<CareInformationBloc> {}
export class InformationChanged extends EventOf<
  CareInformationBloc,
  { answers: Partial<AppointmentInformationInput> }
> {}
export class InformationContinueButtonPressed extends EventOf<CareInformationBloc> {}

export type CareInformationState = {
  readonly pageStatus: ApiStatus
  readonly status: FormStatus
  readonly errorMessage: string | null
  readonly form: AppointmentInformationInput
  /** URL of the saved picture. Empty if there is no picture. Null until the saved answers are loaded. */
  readonly picture: string | null
  /** Saved answers from the server. */
  readonly lastInformationAnswers: readonly CareInformationAnswerData[] | null
  /** Answers that the member has submitted with this form. */
  readonly informationAnswers: readonly CareAnswerModel[] | null
}

/** Loads and submits the health form for the doctor. */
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
      lastInformationAnswers: null,
      informationAnswers: null,
    })
    this.on(InformationPageLoaded, this.onLoaded, 'restartable')
    this.on(InformationChanged, ({ answers }, emit) => emit({ form: { ...this.state.form, ...answers } }))
    this.on(InformationContinueButtonPressed, this.onContinue, 'droppable')
  }

  private onLoaded(_: InformationPageLoaded, emit: Emit<CareInformationState>) {
    return loadPage(emit, async () => {
      const [account = null, savedAnswers] = await Promise.all([
        attempt(async () => accepted(await this.accounts.getAccountByProfileId(this.profileId))),
        this.loadSavedAnswers(),
      ])
      const typed = Object.entries(this.state.form).filter(([, answer]) => answer)
      const form = { ...prefilledForm(savedAnswers, account, userRepository.gender), ...Object.fromEntries(typed) }
      return { form, picture: pictureIn(savedAnswers), lastInformationAnswers: savedAnswers }
    })
  }

  private onContinue(_: InformationContinueButtonPressed, emit: Emit<CareInformationState>) {
    const { form } = this.state
    if (!isComplete(form)) return emit({ status: 'invalid' })
    return send(emit, async () => {
      const picture = this.state.picture ?? (await attempt(async () => pictureIn(await this.loadSavedAnswers()))) ?? ''
      const informationAnswers = answersOf(form, picture)
      accepted(await this.consultations.submitInformation(this.profileId, informationAnswers))
      return { informationAnswers }
    })
  }

  private async loadSavedAnswers(): Promise<readonly CareInformationAnswerData[]> {
    return accepted(await this.consultations.getLatestInformationAnswers()) ?? []
  }
}
