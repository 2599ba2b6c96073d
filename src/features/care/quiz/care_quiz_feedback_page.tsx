import { useBlocState } from '../../../ui/bloc_hooks'
import { type CareQuizBloc, CareQuizFeedbackAnswerChanged } from './care_quiz_bloc'
import { CareQuizQuestion } from './care_quiz_question'

export function CareQuizFeedbackPage({ bloc, onDone }: { readonly bloc: CareQuizBloc; readonly onDone: () => void }) {
  const { quizData, feedbackAnswer, info } = useBlocState(bloc, (state) => state)
  const question = quizData?.feedbackQuestion[0]
  if (!question) return null
  return (
    <CareQuizQuestion
      question={question}
      answer={feedbackAnswer}
      info={info}
      onChanged={(answer) => bloc.add(new CareQuizFeedbackAnswerChanged({ answer }))}
      onSubmitted={(answer) => {
        if (answer) bloc.add(new CareQuizFeedbackAnswerChanged({ answer }))
        onDone()
      }}
    />
  )
}
