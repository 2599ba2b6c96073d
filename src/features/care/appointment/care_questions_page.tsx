import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { AccessibilityInfo, StyleSheet, View } from 'react-native'
import type { CareQuestionChoiceData } from '../../../api/care/questionnaire'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { CrossFade } from '../../../ui/cross_fade'
import { useSubmission } from '../../../ui/forms/submission'
import { Icon } from '../../../ui/icon'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Logo } from '../../../ui/pictures/logo'
import { NetworkImage, prefetchPictures } from '../../../ui/pictures/network_image'
import { StepperProgressBarWidget } from '../../../ui/stepper_progress_bar'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import {
  type CareQuestionnaireBloc,
  type CareQuestionnaireState,
  canContinue,
  isAnswerable,
  QuestionBackButtonPressed,
  QuestionChoiceSelected,
  QuestionNextButtonPressed,
  QuestionPageLoaded,
  questionOnScreen,
  selectedChoiceIds,
} from './care_questionnaire_bloc'

interface QuestionsPageProps {
  readonly bloc: CareQuestionnaireBloc
  readonly onBack: () => void
  readonly onDone: () => void
}

export function CareAppointmentQuestionsPage({ bloc, onBack, onDone }: QuestionsPageProps) {
  const state = useBlocState(bloc, (current) => current)
  const { status, errorMessage, questions, currentQuestion } = state
  useEffect(
    () => prefetchPictures(questions.flatMap(({ choices }) => choices.flatMap(({ img_src }) => img_src ?? []))),
    [questions],
  )
  useSubmission(bloc, { statusOf: ({ submissionStatus }) => submissionStatus, onSuccess: onDone })
  return (
    <Page onBack={onBack} bottom={questions.length > 0 && <CareQuestionnaireStepper bloc={bloc} state={state} />}>
      <LoadedContent status={status} errorMessage={errorMessage} onReload={() => bloc.add(new QuestionPageLoaded())}>
        {() => (
          <CrossFade name={`${currentQuestion}`}>
            <Question state={state} onChoice={(choice) => bloc.add(new QuestionChoiceSelected({ choice }))} />
          </CrossFade>
        )}
      </LoadedContent>
    </Page>
  )
}

interface QuestionProps {
  readonly state: CareQuestionnaireState
  readonly onChoice: (choice: CareQuestionChoiceData) => void
}

function Question({ state, onChoice }: QuestionProps) {
  const { t } = useTranslation()
  const question = questionOnScreen(state)
  const text = question?.question ?? ''
  // Screen readers don't notice by themselves that the question has changed.
  useEffect(() => AccessibilityInfo.announceForAccessibility(text), [text])
  if (!question) return null
  const isSingle = question.type === 'single'
  const chosen = selectedChoiceIds(state)
  return (
    <ScrollContent>
      <Text kind="title_2" isHeader centered>
        {text}
      </Text>
      {!isAnswerable(question) ? (
        <Text color="textSoft" centered>
          {t('careAppointmentPage.talkAboutIt')}
        </Text>
      ) : (
        <>
          {!isSingle && (
            <Text kind="callout" color="textSoft" centered>
              {t('careAppointmentPage.chooseOne')}
            </Text>
          )}
          <View role={isSingle ? 'radiogroup' : 'group'} aria-label={text} style={styles.grid}>
            {question.choices.map((choice, index) => (
              <Choice
                key={choice.choice_id ?? `no id, ${index}`}
                choice={choice}
                role={isSingle ? 'radio' : 'checkbox'}
                isChosen={chosen.some((id) => id === choice.choice_id)}
                onPress={() => onChoice(choice)}
              />
            ))}
          </View>
        </>
      )}
    </ScrollContent>
  )
}

interface ChoiceProps {
  readonly choice: CareQuestionChoiceData
  readonly role: 'radio' | 'checkbox'
  readonly isChosen: boolean
  readonly onPress: () => void
}

function Choice({ choice, role, isChosen, onPress }: ChoiceProps) {
  const text = choice.text ?? ''
  return (
    <Tappable role={role} aria-label={text} aria-checked={isChosen} onPress={onPress} style={styles.choice}>
      <View style={[styles.picture, isChosen && styles.chosen]}>
        <NetworkImage
          url={choice.img_src}
          width="100%"
          height="100%"
          borderRadius={radius.m}
          whenFailed={
            <View style={styles.faint}>
              <Logo app="care" height={14} />
            </View>
          }
        />
        {isChosen && (
          <View style={styles.veil}>
            <View style={styles.badge}>
              <Icon name="check" color={colors.onPrimary} />
            </View>
          </View>
        )}
      </View>
      <Text kind="subheadline" centered lines={3} style={isChosen && styles.chosenText}>
        {text}
      </Text>
    </Tappable>
  )
}

interface StepperProps {
  readonly bloc: CareQuestionnaireBloc
  readonly state: CareQuestionnaireState
}

function CareQuestionnaireStepper({ bloc, state }: StepperProps) {
  const { t } = useTranslation()
  const { currentQuestion, questions } = state
  return (
    <View style={styles.stepper}>
      <Button
        label={t('careAppointmentPage.backButton')}
        kind="outlined"
        isDisabled={currentQuestion === 1}
        onPress={() => bloc.add(new QuestionBackButtonPressed())}
        style={styles.button}
        testID="question_back"
      />
      <View style={styles.progress}>
        <Text kind="subheadline" color="textSoft" centered>{`${currentQuestion}/${questions.length}`}</Text>
        <StepperProgressBarWidget height={4} allCycle={questions.length} currentCycle={currentQuestion} />
      </View>
      <Button
        label={t('careAppointmentPage.nextButton')}
        isDisabled={!canContinue(state)}
        onPress={() => bloc.add(new QuestionNextButtonPressed())}
        style={styles.button}
        testID="question_next"
      />
    </View>
  )
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: space.s, rowGap: space.l },
  choice: { width: '31%', gap: space.s },
  picture: { aspectRatio: 1, borderRadius: radius.m, borderWidth: 2, borderColor: colors.border },
  chosen: { borderColor: colors.accent },
  faint: { opacity: 0.35 },
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    backgroundColor: '#FFFFFF80',
  },
  badge: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    backgroundColor: colors.accent,
  },
  chosenText: { fontWeight: '600' },
  stepper: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  progress: { flex: 1, gap: space.xs },
  button: { minWidth: 104, paddingHorizontal: space.m },
})
