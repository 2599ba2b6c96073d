import { useEffect, useState } from 'react'
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { CrossFade } from '../../../ui/cross_fade'
import { usePageBack } from '../../../ui/navigation/back_press'
import type { Routes } from '../../../ui/navigation/navigation'
import { ChangeLanguageActionWidget } from '../../../ui/pages/app_bar_actions'
import { Page } from '../../../ui/pages/page'
import { Logo } from '../../../ui/pictures/logo'
import { CareQuizBackPressed, CareQuizBloc, CareQuizLoaded } from './care_quiz_bloc'
import { CareQuizCreateAccountPage } from './care_quiz_create_account_page'
import { CareQuizFeedbackPage } from './care_quiz_feedback_page'
import { CareQuizForm } from './care_quiz_form'
import { CareQuizSummaryPage } from './care_quiz_summary_page'
import { CareQuizThankYouPage } from './care_quiz_thank_you_page'

type Part = 'questions' | 'summary' | 'createAccount' | 'feedback' | 'thankYou'

/** Quiz about health goals. Guests can create an account at the end. */
export function CareQuizPage({ from }: Routes['/care/quiz']) {
  const bloc = useBloc(() => new CareQuizBloc())
  useEffect(() => bloc.add(new CareQuizLoaded()), [bloc])
  const isAtFirstStep = useBlocState(bloc, ({ questionNo }) => questionNo === 1)
  const [parts, setParts] = useState<readonly Part[]>(['questions'])
  const part = parts.at(-1) ?? 'questions'

  const open = (next: Part) => setParts([...parts, next])
  // The user cannot go back from the summary, because the answers are already submitted.
  const canGoBack = part !== 'summary'
  function goBack() {
    if (part === 'questions') bloc.add(new CareQuizBackPressed())
    else if (canGoBack) setParts(parts.slice(0, -1))
  }
  const isAtStart = part === 'questions' && isAtFirstStep
  usePageBack(() => {
    if (!isAtStart) goBack()
    return !isAtStart
  })

  const contents = {
    questions: () => <CareQuizForm bloc={bloc} onDone={() => open('summary')} />,
    summary: () => (
      <CareQuizSummaryPage
        bloc={bloc}
        from={from}
        onSave={() => open('createAccount')}
        onEnd={() => open(bloc.state.quizData?.feedbackQuestion.length ? 'feedback' : 'thankYou')}
      />
    ),
    createAccount: () => <CareQuizCreateAccountPage bloc={bloc} />,
    feedback: () => <CareQuizFeedbackPage bloc={bloc} onDone={() => open('thankYou')} />,
    thankYou: () => <CareQuizThankYouPage bloc={bloc} />,
  }
  return (
    <Page
      title={<Logo app="care" />}
      onBack={isAtStart ? undefined : canGoBack ? goBack : null}
      actions={<ChangeLanguageActionWidget />}
    >
      <Leaves />
      <CrossFade name={part}>{contents[part]()}</CrossFade>
    </Page>
  )
}

function Leaves() {
  const { height } = useWindowDimensions()
  return (
    <View style={styles.leaves} aria-hidden>
      <Image
        source={require('../../../../assets/images/care-package-bg-leaf-2.png')}
        style={[styles.right, { top: height * 0.1 }]}
      />
      <Image
        source={require('../../../../assets/images/care-package-bg-leaf-1.png')}
        style={[styles.left, { top: height * 0.6 }]}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  leaves: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  right: { position: 'absolute', right: -30, width: 100, height: 100 },
  left: { position: 'absolute', left: -6, width: 120, height: 120 },
})
