import Star from 'lucide-react-native/icons/star'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CareQuizSubmitSummaryData } from '../../../api/care/quiz'
import { fromLanguageCode } from '../../../api/localized_text'
import { useBlocState, useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { BottomBar } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { colors, radius, space } from '../../../ui/theme'
import type { CareQuizBloc } from './care_quiz_bloc'
import { showConfirmEndingQuizModal } from './confirm_ending_quiz'
import { leaveQuiz } from './leave_quiz'

interface CareQuizSummaryProps {
  readonly bloc: CareQuizBloc
  readonly from?: string
  readonly onSave: () => void
  readonly onEnd: () => void
}

export function CareQuizSummaryPage({ bloc, from, onSave, onEnd }: CareQuizSummaryProps) {
  const { t } = useTranslation()
  const summary = useBlocState(bloc, (state) => state.quizSubmitSummaryData)
  const isMember = useSession(({ profileId }) => profileId !== null)
  const end = async () => {
    if (await showConfirmEndingQuizModal()) onEnd()
  }
  return (
    <View style={styles.page}>
      {summary && <Result summary={summary} />}
      <BottomBar>
        {isMember ? (
          <Button label={t('careQuizPage.summaryPage.continueButton')} onPress={() => leaveQuiz(bloc.state, from)} />
        ) : (
          <>
            <Text kind="headline" centered>
              {t('careQuizPage.summaryPage.askSaveProfile.title')}
            </Text>
            <Button label={t('careQuizPage.summaryPage.askSaveProfile.yes')} onPress={onSave} />
            <Button
              kind="outlined"
              label={t('careQuizPage.summaryPage.askSaveProfile.no')}
              onPress={() => void end()}
            />
          </>
        )}
      </BottomBar>
    </View>
  )
}

function Result({ summary }: { readonly summary: CareQuizSubmitSummaryData }) {
  const language = useLanguage()
  const { title, personalizedTextTemplate, packageDescription, packageDescriptionEnd } = summary
  const name = summary.personalizedPackageName ?? ''
  return (
    <ScrollContent style={styles.result}>
      <Text kind="title_1" color="primary" isHeader centered>
        {title ?? ''}
      </Text>
      <View style={styles.package}>
        <Text centered>{fromLanguageCode(personalizedTextTemplate, language)}</Text>
        <Text kind="title_1" color="accent" centered>{`‘${name}’`}</Text>
        <Text centered>{fromLanguageCode(packageDescription, language)}</Text>
        <Text centered>
          <Text color="accent" style={styles.name}>
            {name}
          </Text>
          {` ${fromLanguageCode(packageDescriptionEnd, language)}`}
        </Text>
      </View>
      <View role="list" style={styles.goals}>
        {summary.healthGoalRank?.map((goal, index) => {
          const label = fromLanguageCode(goal.name, language)
          return (
            <View key={label || index} role="listitem" style={styles.goal}>
              <Text kind="headline" style={styles.label}>
                {label}
              </Text>
              <Stars count={goal.rank ?? 0} />
            </View>
          )
        })}
      </View>
    </ScrollContent>
  )
}

const STARS = [1, 2, 3, 4, 5]

function Stars({ count }: { readonly count: number }) {
  return (
    <View role="img" aria-label={`${Math.min(count, STARS.length)}/${STARS.length}`} style={styles.stars}>
      {STARS.map((star) => (
        <Star key={star} size={20} color={gold} fill={star <= count ? gold : 'none'} aria-hidden />
      ))}
    </View>
  )
}

const gold = '#E0A021'

const styles = StyleSheet.create({
  page: { flex: 1 },
  result: { gap: space.l, paddingTop: space.l },
  package: { gap: space.s, padding: space.l, borderRadius: radius.l, backgroundColor: colors.primarySoft },
  name: { fontWeight: '600' },
  goals: { gap: space.s },
  goal: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: space.m },
  label: { flex: 1 },
  stars: { flexDirection: 'row', gap: 2 },
})
