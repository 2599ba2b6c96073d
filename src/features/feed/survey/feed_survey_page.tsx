import i18next from 'i18next'
import ClipboardCheck from 'lucide-react-native/icons/clipboard-check'
import type { ComponentProps, ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { ApiStatus } from '../../../api/reply'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { CrossFade } from '../../../ui/cross_fade'
import { showAppAlertDialog, showErrorAlert } from '../../../ui/dialogs/alerts'
import { failureMessage } from '../../../ui/failure_message'
import { AboveKeyboard } from '../../../ui/forms/above_keyboard'
import { FormContent } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { usePageBack } from '../../../ui/navigation/back_press'
import { pop } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { BottomBar, Page } from '../../../ui/pages/page'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { colors, radius, space } from '../../../ui/theme'
import { type Feed, getName } from '../feed'
import {
  type FeedItemBloc,
  FeedItemFetched,
  FeedItemSurveyAnswerSubmitted,
  FeedItemSurveyClearAnswers,
} from '../feed_item/feed_item_bloc'
import {
  canContinue,
  closingPageOf,
  FeedSurveyBackPressed,
  FeedSurveyBloc,
  FeedSurveyNextPressed,
  FeedSurveyQuestionEdited,
} from './feed_survey_bloc'
import { SurveyQuestion } from './survey_question'

export function FeedSurveyPage({ bloc }: { readonly bloc: FeedItemBloc }) {
  const { t } = useTranslation()
  const feed = useBlocState(bloc, (state) => state.feed)
  const status: ApiStatus = useBlocState(bloc, (state) => state.pageStatus)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  if (feed && status === 'success') return <FeedSurveyWidget feed={feed} bloc={bloc} />
  return (
    <Page title={t('newsfeedPage.title')}>
      <LoadedContent status={status} errorMessage={errorMessage} onReload={() => bloc.add(new FeedItemFetched())}>
        {() => null}
      </LoadedContent>
    </Page>
  )
}

function FeedSurveyWidget({ feed, bloc }: { readonly feed: Feed; readonly bloc: FeedItemBloc }) {
  const { t } = useTranslation()
  const language = useLanguage()
  const survey = useBloc(() => new FeedSurveyBloc(feed.surveyForm, bloc))
  const { questions, index, history, answerError } = useBlocState(survey, (state) => state)
  const question = questions[index]
  const closingPage = closingPageOf(feed.surveyForm)

  useSubmission(bloc, {
    waitAfterSuccess: 2000,
    onSuccess: () => void showThanks().then(pop),
    onFailure: ({ errorMessage }) => showErrorAlert(failureMessage(errorMessage), t('dialog.failedToSubmit')),
  })

  async function goBack(): Promise<void> {
    if (history.length > 0) return survey.add(new FeedSurveyBackPressed())
    if ((await showSurveyBackConfirmDialog()) !== 'YES') return
    bloc.add(new FeedItemSurveyClearAnswers())
    pop()
  }
  usePageBack(() => {
    void goBack()
    return true
  })
  const next = () => survey.add(new FeedSurveyNextPressed())

  return (
    <AboveKeyboard>
      <Page
        title={
          <Text kind="headline" isHeader centered style={styles.title}>
            {getName(feed, language) || t('newsfeedPage.title')}
          </Text>
        }
        onBack={() => void goBack()}
      >
        <CrossFade name={`${index}`}>
          {question ? (
            <Step
              button={{
                label: t('newsfeedPage.survey.nextQuestion'),
                isDisabled: !canContinue(question),
                onPress: next,
              }}
            >
              <View accessibilityLiveRegion="polite">
                <Text kind="subheadline" color="textSoft">{`${index + 1}/${questions.length}`}</Text>
              </View>
              <SurveyQuestion
                form={survey.form}
                question={question}
                errorText={
                  answerError === 'empty'
                    ? (index === 0 && question.errorMessage) || t('newsfeedPage.survey.enterText')
                    : answerError && t('newsfeedPage.survey.emailNotValid')
                }
                onChange={(edited) => survey.add(new FeedSurveyQuestionEdited({ question: edited }))}
                onSubmit={next}
              />
            </Step>
          ) : questions.length > 0 ? (
            <Step
              button={{
                label: t('newsfeedPage.survey.submitAnswers'),
                kind: 'accent',
                icon: 'check',
                onPress: () => bloc.add(new FeedItemSurveyAnswerSubmitted()),
              }}
            >
              <Closing text={closingPage?.title || t('newsfeedPage.survey.submitAnswers')} />
            </Step>
          ) : (
            <Closing text={closingPage?.title || t('noDataFound')} />
          )}
        </CrossFade>
      </Page>
    </AboveKeyboard>
  )
}

interface StepProps {
  readonly button: ComponentProps<typeof Button>
  readonly children: ReactNode
}

/**
 * One page of the survey. Its button must be inside `CrossFade`, which blocks taps for a moment after each page change.
 * Otherwise, a double tap could skip a question.
 */
const Step = ({ button, children }: StepProps) => (
  <View style={styles.step}>
    <FormContent>{children}</FormContent>
    <BottomBar>
      <Button {...button} testID="survey_next" />
    </BottomBar>
  </View>
)

const Closing = ({ text }: { readonly text: string }) => (
  <View style={styles.closing}>
    <View style={styles.sign}>
      <ClipboardCheck size={40} color={colors.primary} aria-hidden />
    </View>
    <Text kind="title_3" isHeader centered>
      {text}
    </Text>
  </View>
)

const showThanks = (): Promise<void> => showAppAlertDialog({ content: i18next.t('dialog.answerSubmitted') })

function showSurveyBackConfirmDialog(): Promise<'YES' | 'NO' | undefined> {
  return showAppAlertDialog<'YES' | 'NO'>({
    title: i18next.t('newsfeedPage.survey.backConfirm.title'),
    buttons: [
      { label: i18next.t('newsfeedPage.survey.backConfirm.confirmYes'), answer: 'YES' },
      { label: i18next.t('newsfeedPage.survey.backConfirm.confirmNo'), answer: 'NO' },
    ],
    isDismissible: true,
  })
}

const styles = StyleSheet.create({
  title: { paddingVertical: space.s },
  step: { flex: 1 },
  closing: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: space.m, paddingVertical: 96 },
  sign: {
    width: 88,
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    backgroundColor: colors.primarySoft,
  },
})
