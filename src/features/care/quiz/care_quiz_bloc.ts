import { isEmailTaken } from '../../../api/accounts/account_repository'
import { answerConsents, type ConsentData } from '../../../api/accounts/consent'
import { ConsentRepository } from '../../../api/accounts/consent_repository'
import { CareRepository, type QuizInfo } from '../../../api/care/care_repository'
import type {
  CareQuizAnswer,
  CareQuizData,
  CareQuizQuestionData,
  CareQuizSubmitData,
  CareQuizSubmitSummaryData,
} from '../../../api/care/quiz'
import { accepted, type FailureReason, load, withStatusField } from '../../../api/load_and_send'
import { RetriableRequest } from '../../../api/lost_response'
import type { ApiStatus, Reply } from '../../../api/reply'
import { AuthenticationRepository } from '../../../authentication/authentication_repository'
import { type SignedIn, startMemberSession } from '../../../authentication/member_session'
import { findNewAccount } from '../../../authentication/new_account'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { dayText, parseBirthdate } from '../../../core/server_date'
import { wait, withTimeout } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { logError } from '../../../telemetry/error_log'
import { answerTo, infoFrom, stepsFor, withAnswer, withChosenGoals } from './quiz_steps'

export class CareQuizLoaded extends EventOf<CareQuizBloc> {}
/** Changes the answer without opening the next step. */
export class CareQuizAnswerChanged extends EventOf<CareQuizBloc, { answer: CareQuizAnswer }> {}
/** Opens the next step. After the last step, submits the quiz. */
export class CareQuizAnswerSubmitted extends EventOf<CareQuizBloc, { questionNo: number; answer?: CareQuizAnswer }> {}
export class CareQuizBackPressed extends EventOf<CareQuizBloc> {}
export class CareQuizFeedbackAnswerChanged extends EventOf<CareQuizBloc, { answer: CareQuizAnswer }> {}
export class CareQuizCreateAccountPageLoaded extends EventOf<CareQuizBloc> {}
/** Creates an account. The password is part of this event, because the state must not contain passwords. */
export class CareQuizCreateAccountSubmitted extends EventOf<
  CareQuizBloc,
  { password: string; acceptedConsents: readonly string[] }
> {}

export type CareQuizState = {
  readonly status: ApiStatus
  readonly validateEmailStatus: 'initial' | 'inProgress' | 'taken' | 'free'
  readonly submitStatus: ApiStatus
  readonly consentsStatus: ApiStatus
  readonly createAccountStatus: ApiStatus
  /** Only updated when `createAccountStatus` becomes "failure". */
  readonly isEmailTaken: boolean
  readonly errorMessage: FailureReason
  readonly quizData: CareQuizData | null
  readonly hasPreConsultPayment: boolean
  readonly questions: readonly CareQuizQuestionData[]
  /** Number of the current step, starting with 1. */
  readonly questionNo: number
  readonly answers: readonly CareQuizAnswer[]
  /** Why a guest does not want an account. The app does not send this answer to the server. */
  readonly feedbackAnswer: CareQuizAnswer | null
  readonly info: QuizInfo
  readonly quizSubmitSummaryData: CareQuizSubmitSummaryData | null
  readonly consents: readonly ConsentData[]
}

/** Maximum time that the submission waits for earlier requests. */
const MAX_WAIT_MS = 5000

export class CareQuizBloc extends Bloc<CareQuizState> {
  private lastSave: Promise<unknown> = Promise.resolve()
  /** The account that the quiz has created. Stored, so that a retry does not create another account. */
  private newAccount: (SignedIn & { readonly profileId?: number | null }) | null = null
  private readonly registration = new RetriableRequest()

  constructor(
    private readonly care = new CareRepository(),
    private readonly consents = new ConsentRepository(),
    private readonly authentication = new AuthenticationRepository(),
  ) {
    super({
      status: 'initial',
      validateEmailStatus: 'initial',
      submitStatus: 'initial',
      consentsStatus: 'initial',
      createAccountStatus: 'initial',
      isEmailTaken: false,
      errorMessage: '',
      quizData: null,
      hasPreConsultPayment: false,
      questions: [],
      questionNo: 1,
      answers: [],
      feedbackAnswer: null,
      info: {},
      quizSubmitSummaryData: null,
      consents: [],
    })
    this.on(CareQuizLoaded, this.onLoaded, 'restartable')
    this.on(CareQuizAnswerChanged, this.onAnswerChanged)
    this.on(CareQuizAnswerSubmitted, this.onAnswerSubmitted, 'droppable')
    this.on(CareQuizBackPressed, (_, emit) => emit({ questionNo: Math.max(1, this.state.questionNo - 1) }))
    this.on(CareQuizFeedbackAnswerChanged, ({ answer }, emit) => emit({ feedbackAnswer: answer }))
    this.on(CareQuizCreateAccountPageLoaded, this.onCreateAccountPageLoaded, 'restartable')
    this.on(CareQuizCreateAccountSubmitted, this.onCreateAccountSubmitted, 'droppable')
  }

  private onLoaded(_: CareQuizLoaded, emit: Emit<CareQuizState>) {
    return load(emit, async () => {
      const [reply, hasPreConsultPayment] = await Promise.all([this.care.getCareQuiz(), this.hasPaidConsultation()])
      const quizData = accepted(reply)
      if (!quizData) throw new Error('The quiz is missing')
      if (!hasKeys(quizData)) void logError('The answers to this quiz cannot be saved: it has no key or version')
      const isMember = userRepository.memberId !== null
      const info: QuizInfo = isMember ? { name: userRepository.fullname.trim() } : {}
      return {
        quizData,
        hasPreConsultPayment,
        questions: stepsFor(quizData.questions, isMember),
        questionNo: 1,
        info,
      }
    })
  }

  private async hasPaidConsultation(): Promise<boolean> {
    const { profileId, token } = userRepository
    if (profileId === null || token === null) return false
    try {
      return accepted(await this.care.getPreConsultPaymentStatus(profileId)).status === true
    } catch (error) {
      void logError(error)
      return false
    }
  }

  private onAnswerChanged({ answer }: CareQuizAnswerChanged, emit: Emit<CareQuizState>) {
    if (answer.id === currentQuestion(this.state)?.id) emit({ answers: withAnswer(this.state.answers, answer) })
  }

  private async onAnswerSubmitted({ questionNo, answer }: CareQuizAnswerSubmitted, emit: Emit<CareQuizState>) {
    const step = currentQuestion(this.state)
    // Ignore a double tap. It would skip the next step.
    if (!step || questionNo !== this.state.questionNo) return
    emit({
      answers: answer ? withAnswer(this.state.answers, answer) : this.state.answers,
      info: { ...this.state.info, ...infoFrom(step, answer) },
    })
    if (questionNo >= this.state.questions.length) return this.submit(step, emit)

    // Ignore errors, because the next request contains all answers again.
    if (step.screenType === 'QUESTION') this.save(step).catch(() => {})
    if (step.userAction === 'validateEmail' && (await this.isEmailInUse(emit))) return
    if (step.quizType === 'singleSelectAnswer') await wait(300) // so that the user sees the selected choice
    if (questionNo === this.state.questionNo) emit({ questionNo: questionNo + 1 })
  }

  private submit(step: CareQuizQuestionData, emit: Emit<CareQuizState>) {
    return load(withStatusField('submitStatus', emit), async () => {
      await wait(500)
      // The last request contains all answers, so don't let an earlier request without a response delay it for long.
      this.lastSave = withTimeout(MAX_WAIT_MS, this.lastSave).catch(() => {})
      const quizSubmitSummaryData = accepted(await this.save(step))?.quizSummary
      if (!quizSubmitSummaryData) throw new Error('The quiz has no result')
      return { quizSubmitSummaryData }
    })
  }

  /**
   * Saves all answers. Sends one request at a time, so that old answers cannot overwrite newer answers. Sends a request
   * for every step, because the server acts on each `userAction`.
   */
  private save({ userAction }: CareQuizQuestionData): Promise<Reply<CareQuizSubmitData | null>> {
    const { quizData, answers, info } = this.state
    const { profileId } = userRepository
    const saving = this.lastSave.then(() => {
      if (!quizData || !hasKeys(quizData)) throw new Error('The quiz has no key or version')
      const { quizLogKey, healthGoalsVersion, version } = quizData
      return this.care.submitCareQuiz({
        quizLogKey,
        healthGoalsVersion,
        version,
        profileId,
        answers,
        userAction,
        info,
      })
    })
    this.lastSave = saving.catch(() => {})
    return saving
  }

  /** If the server can't check the email address, resolves to false, so that the user can continue. */
  private async isEmailInUse(emit: Emit<CareQuizState>): Promise<boolean> {
    emit({ validateEmailStatus: 'inProgress' })
    await wait(500)
    const { quizData, info } = this.state
    const isTaken = await this.care.validateQuizInfo(quizData?.quizLogKey ?? null, info).then(
      ({ isSuccess, data }) => isSuccess && data?.isValidInfo === false,
      () => false,
    )
    emit({ validateEmailStatus: isTaken ? 'taken' : 'free' })
    return isTaken
  }

  private onCreateAccountPageLoaded(_: CareQuizCreateAccountPageLoaded, emit: Emit<CareQuizState>) {
    return load(withStatusField('consentsStatus', emit), async () => {
      const consents = accepted(await this.consents.getConsent())
      if (consents.length === 0) throw new Error('There are no consents')
      return { consents }
    })
  }

  private onCreateAccountSubmitted(event: CareQuizCreateAccountSubmitted, emit: Emit<CareQuizState>) {
    const signUp = async () => {
      this.newAccount ??= await this.createAccount(event)
      await startMemberSession(this.newAccount, this.newAccount.profileId ?? 'own', this)
      await wait(200)
    }
    const whenFailed = (error: unknown) => ({ isEmailTaken: isEmailTaken(error) })
    return load(withStatusField('createAccountStatus', emit), signUp, whenFailed)
  }

  private async createAccount({ password, acceptedConsents }: CareQuizCreateAccountSubmitted) {
    const { quizData, consents, info } = this.state
    const { email, name: firstName, birthDate = '', gender = 'none' } = info
    const date = parseBirthdate(birthDate)
    if (!quizData?.quizLogKey || !email || !firstName || !date)
      throw new Error('The personal data from the quiz is incomplete')
    const personalData = { firstName, birthDate: dayText(date), gender: gender === 'none' ? null : gender }
    const answers = answerConsents(consents, acceptedConsents)
    const { quizLogKey } = quizData
    return this.registration.run(
      async () => {
        const created = accepted(
          await this.care.registerAccount(quizLogKey, { email, password, ...personalData }, answers),
        )
        if (!created?.token) throw new Error('The response does not contain the new account')
        return created
      },
      (wasUnanswered) =>
        findNewAccount(this.authentication, { email, password, firstName, lastName: '' }, wasUnanswered),
      email,
    )
  }
}

export function currentQuestion(state: CareQuizState): CareQuizQuestionData | undefined {
  const step = state.questions[state.questionNo - 1]
  if (step?.userAction === 'orderSelectedAnswer') {
    return withChosenGoals(step, state.quizData?.questions ?? [], state.answers)
  }
  return step
}

export const currentAnswer = (state: CareQuizState): CareQuizAnswer | undefined =>
  answerTo(currentQuestion(state), state.answers)

export const isPreSubOrHasCarePackage = ({ hasPreConsultPayment }: CareQuizState): boolean =>
  hasPreConsultPayment || userRepository.carePackage !== null

/** True on the summary step if the user has already bought a package or a consultation. */
export const endsQuiz = (state: CareQuizState): boolean =>
  currentQuestion(state)?.userAction === 'getSummarize' && isPreSubOrHasCarePackage(state)

const hasKeys = ({ quizLogKey, healthGoalsVersion, version }: CareQuizData): boolean =>
  quizLogKey !== null && healthGoalsVersion !== null && version !== null
