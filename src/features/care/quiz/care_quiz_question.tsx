import { type ReactNode, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { AccessibilityInfo, StyleSheet, useWindowDimensions, View } from 'react-native'
import type { QuizInfo } from '../../../api/care/care_repository'
import type { CareQuizAnswer, CareQuizQuestionChoiceData, CareQuizQuestionData } from '../../../api/care/quiz'
import { fromLanguageCode, labelFromLanguageCode } from '../../../api/localized_text'
import { mapVarToString } from '../../../core/text_format'
import { Button } from '../../../ui/button'
import { FormContent } from '../../../ui/forms/form_page'
import { BottomBar } from '../../../ui/pages/page'
import { LottieAnimation } from '../../../ui/pictures/lottie_animation'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { space } from '../../../ui/theme'
import { CareQuizMultipleChoiceInputForm, CareQuizSingleChoiceInputForm } from './choice_answers'
import { sortedChoiceIds } from './sorting'
import { CareQuizSortingInputForm } from './sorting_answer'
import { CareQuizDateInputForm, CareQuizInputForm } from './text_answers'

type Choice = CareQuizQuestionChoiceData & { readonly choiceId: number }
type AnswerContent = Omit<CareQuizAnswer, 'id'>

export interface AnswerProps {
  readonly question: CareQuizQuestionData
  /** Full text of the question for screen readers. */
  readonly title: string
  readonly choices: readonly Choice[]
  readonly answer?: CareQuizAnswer
  readonly onChanged: (answer: AnswerContent) => void
  readonly onSubmitted: (answer: AnswerContent) => void
  /** Disables scrolling of the page during a drag. */
  readonly onDrag: (isDragging: boolean) => void
}

interface CareQuizQuestionProps {
  readonly question: CareQuizQuestionData
  readonly answer?: CareQuizAnswer | null
  readonly info: QuizInfo
  /** Labels the button "Done" instead of using the text from the server. */
  readonly isLast?: boolean
  readonly onChanged: (answer: CareQuizAnswer) => void
  /** `answer` is undefined for information screens. */
  readonly onSubmitted: (answer?: CareQuizAnswer) => void
}

/** One step of the quiz: an information screen, or a question with its answer form. */
export function CareQuizQuestion({
  question,
  answer,
  info,
  isLast = false,
  onChanged,
  onSubmitted,
}: CareQuizQuestionProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  const [isDragging, setIsDragging] = useState(false)
  const { id, quizImageUrl, quizHelperText, PDPAText, quizBtnText } = question
  const title = mapVarToString(fromLanguageCode(question.quizTitle, language), info)
  const title2 = fromLanguageCode(question.quizTitle2, language)
  const greeting = fromLanguageCode(question.greetingTitle, language)
  const spoken = [mapVarToString(greeting, info), title, title2].filter(Boolean).join(' ')
  // Screen readers on phones do not notice by themselves that the question has changed.
  useEffect(() => AccessibilityInfo.announceForAccessibility(spoken), [spoken])

  const choices = (question.quizChoices ?? []).filter((choice): choice is Choice => choice.choiceId !== null)
  const AnswerForm = id === null ? null : inputFor(question, choices)
  const currentAnswer = id === null || !answer ? undefined : answer
  const withId = (callback: (answer: CareQuizAnswer) => void) => (content: AnswerContent) =>
    id !== null && callback({ id, ...content })
  const submit = withId(onSubmitted)
  const label = isLast ? t('careQuizPage.summaryPage.doneButton') : labelFromLanguageCode(quizBtnText, language)
  const hasArrow = !AnswerForm && !isLast && quizBtnText?.en !== 'Done'

  // Show the data protection text above a list of choices, so that users see it without scrolling.
  const isTyped = question.quizType === 'singleTextAnswer'
  const dataProtection = PDPAText && (
    <Text kind="footnote" color="textSoft" centered>
      {fromLanguageCode(PDPAText, language)}
    </Text>
  )
  const chosen = currentAnswer?.choiceIds ?? []
  const button =
    AnswerForm === CareQuizMultipleChoiceInputForm
      ? { isDisabled: chosen.length === 0, onPress: () => submit({ choiceIds: [...chosen].sort((a, b) => a - b) }) }
      : AnswerForm === CareQuizSortingInputForm
        ? { onPress: () => submit({ choiceIds: sortedChoiceIds(choices, currentAnswer) }) }
        : // Users can skip question types that this version of the app does not support.
          (!AnswerForm || question.screenType === 'FLASH') && { onPress: () => onSubmitted() }
  return (
    <View style={styles.step}>
      <FormContent scrolls={!isDragging}>
        <View style={[styles.content, !AnswerForm && styles.middle]}>
          {quizImageUrl && <Picture url={quizImageUrl} />}
          {greeting && <Greeting text={greeting} info={info} />}
          {title && <Title>{title}</Title>}
          {title2 && <Title>{title2}</Title>}
          {question.userAction === 'getSummarize' && <Text centered>{t('careQuizPage.summaryPage.description')}</Text>}
          {quizHelperText && (
            <Text kind="callout" color="textSoft" centered>
              {fromLanguageCode(quizHelperText, language)}
            </Text>
          )}
          {!isTyped && dataProtection}
          {AnswerForm && (
            <View style={styles.answer}>
              <AnswerForm
                question={question}
                title={spoken}
                choices={choices}
                answer={currentAnswer}
                onChanged={withId(onChanged)}
                onSubmitted={submit}
                onDrag={setIsDragging}
              />
            </View>
          )}
          {isTyped && dataProtection}
        </View>
      </FormContent>
      {button && (
        <BottomBar>
          <Button
            {...button}
            label={label || t('careQuizPage.summaryPage.continueButton')}
            icon={hasArrow ? 'forward' : undefined}
            testID="care_quiz_next"
          />
        </BottomBar>
      )}
    </View>
  )
}

function inputFor({ quizType, inputType }: CareQuizQuestionData, choices: readonly Choice[]) {
  if (quizType === 'singleTextAnswer') return inputType === 'date' ? CareQuizDateInputForm : CareQuizInputForm
  if (choices.length === 0) return null
  switch (quizType) {
    case 'singleSelectAnswer':
      return CareQuizSingleChoiceInputForm
    case 'multipleSelectAnswer':
      return CareQuizMultipleChoiceInputForm
    case 'sortingAnswer':
      return CareQuizSortingInputForm
    case null:
      return null
  }
}

function Picture({ url }: { readonly url: string }) {
  const size = useWindowDimensions().width / 4
  return (
    <View style={styles.picture}>
      {url.includes('.json') ? (
        <LottieAnimation source={url} width={size} height={size} />
      ) : (
        <NetworkImage url={url} width={size} height={size} fit="contain" placeholder={null} whenFailed={null} />
      )}
    </View>
  )
}

function Greeting({ text, info }: { readonly text: string; readonly info: QuizInfo }) {
  const nameStart = text.indexOf('$name')
  return (
    <Text kind="title_1" isHeader centered>
      {nameStart < 0 ? text : text.slice(0, nameStart)}
      {nameStart >= 0 && (
        <Text kind="title_1" color="accent">
          {mapVarToString('$name', info) + text.slice(nameStart + '$name'.length)}
        </Text>
      )}
    </Text>
  )
}

const Title = ({ children }: { readonly children: ReactNode }) => (
  <Text kind="title_2" isHeader centered>
    {children}
  </Text>
)

const styles = StyleSheet.create({
  step: { flex: 1 },
  content: { gap: space.m },
  middle: { flexGrow: 1, justifyContent: 'center' },
  picture: { alignItems: 'center', marginTop: space.s },
  answer: { marginTop: space.s },
})
