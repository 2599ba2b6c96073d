import i18next from 'i18next'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import type { ScanDish } from '../../../api/menu_scan/scan_dish'
import { useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { Icon } from '../../../ui/icon'
import { usePageBack } from '../../../ui/navigation/back_press'
import { pop, push, type Routes } from '../../../ui/navigation/navigation'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { LottieAnimation } from '../../../ui/pictures/lottie_animation'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { showScanMessage } from '../scan_message'
import { backToCamera, leaveScan, useScan } from '../scan_navigation'
import {
  GetScanResultEvent,
  type LostUpload,
  type ScanJob,
  SetProcessInitial,
  SwitchProfileEvent,
  type VelmorScanBloc,
} from '../velmor_scan_bloc'
import { ProgressRing } from './progress_ring'

/** Shows a simulated progress until the dishes are loaded. */
export function StaticProgressPage({ id }: Routes['/static-progress-page']) {
  const { t } = useTranslation()
  const bloc = useScan()
  const menus = useBlocState(bloc, ({ job }) => ('menus' in job ? job.menus : null))
  useEffect(() => {
    bloc.add(new GetScanResultEvent({ id }))
    return () => bloc.add(new SetProcessInitial())
  }, [bloc, id])
  useBlocListener(bloc, (before, { job }) => {
    if (before.job !== job) void followOutcome(job, bloc)
  })
  usePageBack(() => {
    void askToLeave()
    return true
  })
  return (
    <Page onBack={() => void askToLeave()} bottom={<ResultButton bloc={bloc} menus={menus} />}>
      <ScrollContent style={styles.content}>
        <Text kind="title_2" isHeader centered>
          {t(menus ? 'velmorScan.dishesReady' : 'velmorScan.calculatingYourResults')}
        </Text>
        <Ring bloc={bloc} />
        {!menus && (
          <Text color="textSoft" centered>
            {t('velmorScan.thisMayTakeUpToAMinute')}
          </Text>
        )}
        <Steps bloc={bloc} />
      </ScrollContent>
    </Page>
  )
}

function Ring({ bloc }: { readonly bloc: VelmorScanBloc }) {
  const { t } = useTranslation()
  const percent = useBlocState(bloc, (state) => state.percent)
  return <ProgressRing percent={percent} label={t('velmorScan.calculatingYourResults')} />
}

const loading = require('../../../../assets/lotties/progress-loading.json')
const steps = [
  'velmorScan.analyzingYourPicture',
  'velmorScan.creatingPersonalizedRecommendations',
  'velmorScan.settingUpCustomFoodScanner',
  'velmorScan.findTheMenuThatSuitYouBest',
] as const

function Steps({ bloc }: { readonly bloc: VelmorScanBloc }) {
  const { t } = useTranslation()
  const done = useBlocState(bloc, ({ percent }) => Math.floor((percent / 100) * steps.length))
  return (
    <View role="list" style={styles.steps}>
      {steps.map((step, index) => (
        <View
          key={step}
          accessible
          role="listitem"
          aria-label={index < done ? `${t(step)}, ${t('app.done')}` : t(step)}
          style={styles.step}
        >
          <View style={[styles.mark, index < done && styles.done]}>
            {index < done ? (
              <Icon name="check" size={16} color={colors.onPrimary} />
            ) : (
              <LottieAnimation source={loading} width={20} height={20} />
            )}
          </View>
          <Text style={styles.stepText}>{t(step)}</Text>
        </View>
      ))}
    </View>
  )
}

interface ResultButtonProps {
  readonly bloc: VelmorScanBloc
  readonly menus: readonly ScanDish[] | null
}

function ResultButton({ bloc, menus }: ResultButtonProps) {
  const { t } = useTranslation()

  async function openMenu(result: readonly ScanDish[]): Promise<void> {
    const hasSwitchedProfile = await push('/personalized-menu', { result })
    if (hasSwitchedProfile) bloc.add(new SwitchProfileEvent())
  }
  return (
    <Button
      icon={menus ? 'check' : <ActivityIndicator color={colors.accent} aria-hidden />}
      label={t(menus ? 'velmorScan.startYourJourney' : 'velmorScan.calculating')}
      isDisabled={!menus}
      onPress={() => menus && void openMenu(menus)}
      style={styles.button}
      testID="scan_result"
    />
  )
}

async function askToLeave(): Promise<void> {
  const t = i18next.t
  const isLeaving = await showAppAlertDialog<boolean>({
    title: t('velmorScan.areYouSureTitle'),
    content: t('velmorScan.areYouSureSubtitle'),
    buttons: [
      { label: t('velmorScan.goBack'), answer: true },
      { label: t('velmorScan.stay'), answer: false },
    ],
    isDismissible: false,
    testID: 'scan_leave',
  })
  if (isLeaving) backToCamera()
}

async function followOutcome(job: ScanJob, bloc: VelmorScanBloc): Promise<void> {
  const t = i18next.t
  const outcome = job.uploadStatus === 'success' ? job.processStatus : job.uploadStatus
  switch (outcome) {
    case 'EmptyMenu':
      await showScanMessage(t('velmorScan.photoIsNotVeryClearTitle'), t('velmorScan.photoIsNotVeryClearSubtitle'))
      return backToCamera()
    case 'failure':
    case 'limitExceeded':
      await showScanMessage(t('velmorScan.scanFailed'), t('velmorScan.pleaseTryAgain'))
      return leaveScan()
    case 'limitReached':
      // Return to the photo preview, which offers to buy more scans.
      return pop()
    case 'unfinished':
    case 'notSent':
    case 'unclear':
      if (!(await askToContinue(outcome))) return backToCamera()
      bloc.add(outcome === 'unfinished' ? new GetScanResultEvent() : new SwitchProfileEvent())
  }
}

function askToContinue(outcome: LostUpload | 'unfinished'): Promise<boolean | undefined> {
  const t = i18next.t
  const isLost = outcome !== 'unfinished'
  return showAppAlertDialog<boolean>({
    title: isLost ? t(`velmorScan.lost.${outcome}Title`) : t('velmorScan.unfinishedTitle'),
    content: isLost ? t(`velmorScan.lost.${outcome}`) : t('velmorScan.unfinished'),
    buttons: [
      { label: t('velmorScan.backToCamera'), answer: false },
      { label: t(isLost ? 'velmorScan.sendAgain' : 'velmorScan.keepWaiting'), isSpending: isLost, answer: true },
    ],
    isDismissible: false,
    testID: 'scan_outcome',
  })
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: space.l },
  steps: { alignSelf: 'stretch', gap: space.m },
  step: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  stepText: { flex: 1 },
  mark: {
    width: 28,
    height: 28,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  done: { backgroundColor: colors.primary },
  button: { flexDirection: 'row-reverse' },
})
