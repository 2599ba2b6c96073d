import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CareQuizQuestionData } from '../../../api/care/quiz'
import { useBlocState } from '../../../ui/bloc_hooks'
import { CrossFade } from '../../../ui/cross_fade'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { useSubmission } from '../../../ui/forms/submission'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { prefetchPictures } from '../../../ui/pictures/network_image'
import { StepperProgressBarWidget } from '../../../ui/stepper_progress_bar'
import { Text } from '../../../ui/text'
import { column, space } from '../../../ui/theme'
import {
  CareQuizAnswerChanged,
  CareQuizAnswerSubmitted,
  type CareQuizBloc,
  CareQuizLoaded,
  currentAnswer,
  currentQuestion,
  endsQuiz,
} from './care_quiz_bloc'
import { CareQuizQuestion } from './care_quiz_question'
import { offerSignIn } from './offer_sign_in'

export function CareQuizForm({ bloc, onDone }: { readonly bloc: CareQuizBloc; readonly onDone: () => void }) {
  const { t } = useTranslation()
  const state = useBlocState(bloc, (current) => current)
  const { status, errorMessage, questions, questionNo, info } = state
  useEffect(() => prefetchPictures(picturesOf(questions)), [questions])
  useSubmission(bloc, {
    statusOf: ({ validateEmailStatus }) => (validateEmailStatus === 'taken' ? 'success' : validateEmailStatus),
    onSuccess: ({ info }) => offerSignIn(info.email),
  })
  useSubmission(bloc, {
    statusOf: ({ submitStatus }) => submitStatus,
    onSuccess: onDone,
    onFailure: ({ errorMessage }) => showNotice(failureMessage(errorMessage, t('careQuizPage.submitFailed'))),
  })

  return (
    <LoadedContent
      status={status}
      errorMessage={errorMessage}
      data={currentQuestion(state)}
      onReload={() => bloc.add(new CareQuizLoaded())}
    >
      {(question) => (
        <>
          <CareQuizHeader total={questions.length} current={questionNo} />
          <CrossFade name={`${questionNo}`}>
            <CareQuizQuestion
              question={question}
              answer={currentAnswer(state)}
              info={info}
              isLast={endsQuiz(state)}
              onChanged={(answer) => bloc.add(new CareQuizAnswerChanged({ answer }))}
              onSubmitted={(answer) => bloc.add(new CareQuizAnswerSubmitted({ questionNo, answer }))}
            />
          </CrossFade>
        </>
      )}
    </LoadedContent>
  )
}

/** Returns the URLs of all pictures. Skips animations, which are JSON files. */
const picturesOf = (questions: readonly CareQuizQuestionData[]): readonly string[] =>
  questions.flatMap(({ quizImageUrl }) => (quizImageUrl && !quizImageUrl.includes('.json') ? quizImageUrl : []))

function CareQuizHeader({ total, current }: { readonly total: number; readonly current: number }) {
  const { t } = useTranslation()
  return (
    <View style={styles.header} accessibilityLiveRegion="polite">
      <StepperProgressBarWidget height={10} allCycle={total} currentCycle={current} />
      <Text kind="subheadline" color="accent" centered>
        {t('careQuizPage.step', { current, total })}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  header: { ...column, gap: space.xs, paddingHorizontal: space.m },
})
