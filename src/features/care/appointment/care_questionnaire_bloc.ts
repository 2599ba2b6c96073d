import { CareConsultationRepository } from '../../../api/care/consultation_repository'
import type { CareAnswerModel, CareQuestionChoiceData, CareQuestionData } from '../../../api/care/questionnaire'
import { accepted, initialLoadState, type LoadState, load, withStatusField } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { LanguageCode } from '../../../core/language'
import { userRepository } from '../../../session/user_repository'

export class QuestionPageLoaded extends EventOf<CareQuestionnaireBloc> {}
export class QuestionChoiceSelected extends EventOf<CareQuestionnaireBloc, { choice: CareQuestionChoiceData }> {}
export class QuestionNextButtonPressed extends EventOf<CareQuestionnaireBloc> {}
export class QuestionBackButtonPressed extends EventOf<CareQuestionnaireBloc> {}

export type CareQuestionnaireState = LoadState & {
  readonly surveyId: number | null
  readonly surveyKey: string | null
  readonly questions: readonly CareQuestionData[]
  /** Number of the visible question, counted from 1. */
  readonly currentQuestion: number
  /** IDs of the selected choices, by question ID. */
  readonly choiceIds: Readonly<Record<number, readonly number[]>>
  readonly submissionStatus: ApiStatus
}

export class CareQuestionnaireBloc extends Bloc<CareQuestionnaireState> {
  private readonly profileId = userRepository.profileId ?? 0

  constructor(
    private readonly language: LanguageCode,
    private readonly consultations = new CareConsultationRepository(),
  ) {
    super({
      ...initialLoadState,
      surveyId: null,
      surveyKey: null,
      questions: [],
      currentQuestion: 1,
      choiceIds: {},
      submissionStatus: 'initial',
    })
    this.on(QuestionPageLoaded, this.onLoaded, 'restartable')
    this.on(QuestionChoiceSelected, this.onChoiceSelected)
    this.on(QuestionNextButtonPressed, this.onNext, 'droppable')
    this.on(QuestionBackButtonPressed, (_, emit) =>
      emit({ currentQuestion: Math.max(1, this.state.currentQuestion - 1) }),
    )
  }

  private async onLoaded(_: QuestionPageLoaded, emit: Emit<CareQuestionnaireState>) {
    emit({ status: 'initial', submissionStatus: 'initial', currentQuestion: 1 })
    await load(emit, async () => {
      const questionnaire = accepted(await this.consultations.getQuestionnaire(this.language))
      if (!questionnaire) throw new Error('The questionnaire is missing')
      return questionnaire
    })
    // A questionnaire without questions counts as answered.
    if (this.state.status === 'success' && this.state.questions.length === 0) emit({ submissionStatus: 'success' })
  }

  private onChoiceSelected({ choice }: QuestionChoiceSelected, emit: Emit<CareQuestionnaireState>) {
    const question = questionOnScreen(this.state)
    if (!question || question.question_id === null || choice.choice_id === null) return
    const selected = toggleChoice(choice.choice_id, question, selectedChoiceIds(this.state))
    emit({ choiceIds: { ...this.state.choiceIds, [question.question_id]: selected } })
  }

  private async onNext(_: QuestionNextButtonPressed, emit: Emit<CareQuestionnaireState>) {
    const { questions, currentQuestion, choiceIds } = this.state
    if (!canContinue(this.state)) return
    if (currentQuestion < questions.length) return emit({ currentQuestion: currentQuestion + 1 })
    const answers = questions.flatMap((question): CareAnswerModel[] => {
      const { question_id: questionId, type } = question
      return isAnswerable(question) && questionId !== null
        ? [{ questionId, type, choiceIds: choiceIds[questionId] }]
        : []
    })
    await load(withStatusField('submissionStatus', emit), async () => {
      if (answers.length > 0) accepted(await this.consultations.submitQuestionnaire(this.profileId, answers))
    })
  }
}

export const questionOnScreen = ({
  questions,
  currentQuestion,
}: CareQuestionnaireState): CareQuestionData | undefined => questions[currentQuestion - 1]

export const selectedChoiceIds = (state: CareQuestionnaireState): readonly number[] =>
  state.choiceIds[questionOnScreen(state)?.question_id ?? -1] ?? []

/** True if the question has choices that the member can select. */
export const isAnswerable = ({ question_id, type, choices }: CareQuestionData): boolean =>
  question_id !== null &&
  (type === 'single' || type === 'multiple') &&
  choices.some(({ choice_id }) => choice_id !== null)

export function canContinue(state: CareQuestionnaireState): boolean {
  const question = questionOnScreen(state)
  return question !== undefined && (!isAnswerable(question) || selectedChoiceIds(state).length > 0)
}

function toggleChoice(id: number, { type, choices }: CareQuestionData, selected: readonly number[]): readonly number[] {
  const noneOfThese = choices.find(({ key }) => key === 'NONE_OF_THESE')?.choice_id
  if (type === 'single' || id === noneOfThese) return [id]
  const others = selected.filter((other) => other !== id && other !== noneOfThese)
  return selected.includes(id) ? others : [...others, id]
}
