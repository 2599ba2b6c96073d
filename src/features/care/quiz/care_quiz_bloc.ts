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
import { accepted, type FailureReason, load, named } from '../../../api/load_and_send'
import { OnlyOnce } from '../../../api/lost_response'
import type { ApiStatus, Reply } from '../../../api/reply'
import { AuthenticationRepository } from '../../../authentication/authentication_repository'
import { type SignedIn, startMemberSession } from '../../../authentication/member_session'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { dayText, parseBirthdate } from '../../../core/server_date'
import { wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { logError } from '../../../telemetry/error_log'
import { answerTo, learnedFrom, stepsFor, withAnswer, withChosenGoals } from './quiz_steps'

export class CareQuizLoaded extends EventOf<CareQuizBloc> {}
/** Something else is chosen, and the user stays on the step. */
export class CareQuizAnswerChanged extends EventOf<CareQuizBloc, { answer: CareQuizAnswer }> {}
/** The user goes on from this step. What is only read has no answer. */
export class CareQuizAnswerSubmitted extends EventOf<CareQuizBloc, { questionNo: number; answer?: CareQuizAnswer }> {}
export class CareQuizBackPressed extends EventOf<CareQuizBloc> {}
export class CareQuizFeedbackAnswerChanged extends EventOf<CareQuizBloc, { answer: CareQuizAnswer }> {}
export class CareQuizCreateAccountPageLoaded extends EventOf<CareQuizBloc> {}
/** The password passes through: no state keeps it. */
export class CareQuizCreateAccountSubmitted extends EventOf<
  CareQuizBloc,
  { password: string; acceptedConsents: readonly string[] }
> {}

export type CareQuizState = {
  /** How far the quiz itself is. */
  readonly status: ApiStatus
  /** Whether the e-mail address has an account. */
  readonly validateEmailStatus: 'initial' | 'inProgress' | 'taken' | 'free'
  readonly submitStatus: ApiStatus
  readonly consentsStatus: ApiStatus
  readonly createAccountStatus: ApiStatus
  readonly errorMessage: FailureReason
  readonly quizData: CareQuizData | null
  /** The profile has paid for the consultation before a subscription. */
  readonly hasPreConsultPayment: boolean
  /** The steps that this user is asked. */
  readonly questions: readonly CareQuizQuestionData[]
  /** Of the step on screen, from 1. */
  readonly questionNo: number
  readonly answers: readonly CareQuizAnswer[]
  /** What somebody says who leaves without an account. It stays on the phone. */
  readonly feedbackAnswer: CareQuizAnswer | null
  readonly info: QuizInfo
  readonly quizSubmitSummaryData: CareQuizSubmitSummaryData | null
  readonly consents: readonly ConsentData[]
}

/** Asks which health goals somebody has, and follows the user from there to an account or to the goodbye. */
export class CareQuizBloc extends Bloc<CareQuizState> {
  private lastSave: Promise<unknown> = Promise.resolve()
  private savesAsked = 0
  /** The account is there, though the session could not begin: the next try goes on from here. */
  private newAccount: (SignedIn & { readonly profileId?: number | null }) | null = null
  private readonly registration = new OnlyOnce()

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
      if (!hasKeys(quizData)) void logError('The answers to this quiz can not be kept: it has no key or version')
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
    // A quick finger hits the button of the last step once more.
    if (!step || questionNo !== this.state.questionNo) return
    emit({
      answers: answer ? withAnswer(this.state.answers, answer) : this.state.answers,
      info: { ...this.state.info, ...learnedFrom(step, answer) },
    })
    if (questionNo >= this.state.questions.length) return this.submit(step, emit)

    // Nobody waits for this: each save holds all answers, and so does the submission.
    if (step.screenType === 'QUESTION') this.save(step).catch(() => {})
    if (step.userAction === 'validateEmail' && (await this.isEmailTaken(emit))) return
    if (step.quizType === 'singleSelectAnswer') await wait(300) // to see what was chosen
    if (questionNo === this.state.questionNo) emit({ questionNo: questionNo + 1 })
  }

  private submit(step: CareQuizQuestionData, emit: Emit<CareQuizState>) {
    return load(named('submitStatus', emit), async () => {
      await wait(500)
      const quizSubmitSummaryData = accepted(await this.save(step))?.quizSummary
      if (!quizSubmitSummaryData) throw new Error('The quiz has no result')
      return { quizSubmitSummaryData }
    })
  }

  /** One save at a time, and only the newest waits: an older one that came late would undo it. */
  private save({ userAction }: CareQuizQuestionData): Promise<Reply<CareQuizSubmitData | null>> {
    this.savesAsked += 1
    const turn = this.savesAsked
    const { quizData, answers, info } = this.state
    const saving = this.lastSave.then(() => {
      if (turn !== this.savesAsked || this.isClosed) throw new Error('The answers are out of date')
      if (!quizData || !hasKeys(quizData)) throw new Error('The answers have no place')
      const { quizLogKey, healthGoalsVersion, version } = quizData
      const { profileId } = userRepository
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

  /** Whoever can't be asked about is let pass. */
  private async isEmailTaken(emit: Emit<CareQuizState>): Promise<boolean> {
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
    return load(named('consentsStatus', emit), async () => {
      const consents = accepted(await this.consents.getConsent())
      if (consents.length === 0) throw new Error('There are no consents')
      return { consents }
    })
  }

  private onCreateAccountSubmitted(event: CareQuizCreateAccountSubmitted, emit: Emit<CareQuizState>) {
    return load(named('createAccountStatus', emit), async () => {
      this.newAccount ??= await this.createAccount(event)
      await startMemberSession(this.newAccount, this.newAccount.profileId ?? 'own', this)
      await wait(200)
    })
  }

  private async createAccount({ password, acceptedConsents }: CareQuizCreateAccountSubmitted) {
    const { quizData, consents, info } = this.state
    const { email, name: firstName, birthDate = '', gender = 'none' } = info
    const date = parseBirthdate(birthDate)
    if (!quizData?.quizLogKey || !email || !firstName || !date) throw new Error('The quiz does not say who it is')
    const about = { firstName, birthDate: dayText(date), gender: gender === 'none' ? null : gender }
    const answers = answerConsents(consents, acceptedConsents)
    const { quizLogKey } = quizData
    const account = await this.registration.run(
      async () => {
        const made = accepted(await this.care.registerAccount(quizLogKey, { email, password, ...about }, answers))
        if (!made?.token) throw new Error('The response does not contain the new account')
        return made
      },
      async () => accepted(await this.authentication.logInWithEmail(email, password))[0] ?? null,
      email,
    )
    return account
  }
}

/** The step on screen, as the answers so far make it. */
export function currentQuestion(state: CareQuizState): CareQuizQuestionData | undefined {
  const step = state.questions[state.questionNo - 1]
  if (step?.userAction === 'orderSelectedAnswer') {
    return withChosenGoals(step, state.quizData?.questions ?? [], state.answers)
  }
  return step
}

export const currentAnswer = (state: CareQuizState): CareQuizAnswer | undefined =>
  answerTo(currentQuestion(state), state.answers)

/** Nothing is left to choose or to pay for. */
export const isPreSubOrHasCarePackage = ({ hasPreConsultPayment }: CareQuizState): boolean =>
  hasPreConsultPayment || userRepository.carePackage !== null

/** True on the summary step if the user has nothing left to choose or to pay for. */
export const endsQuiz = (state: CareQuizState): boolean =>
  currentQuestion(state)?.userAction === 'getSummarize' && isPreSubOrHasCarePackage(state)

const hasKeys = ({ quizLogKey, healthGoalsVersion, version }: CareQuizData): boolean =>
  quizLogKey !== null && healthGoalsVersion !== null && version !== null
