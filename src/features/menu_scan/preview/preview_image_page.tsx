import { useIsFocused } from '@react-navigation/native'
import { Image } from 'expo-image'
import { StatusBar } from 'expo-status-bar'
import i18next from 'i18next'
import { useTranslation } from 'react-i18next'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showAppAlertDialog, useProgressDialog } from '../../../ui/dialogs/alerts'
import { pop, popWith, push } from '../../../ui/navigation/navigation'
import { BackButtonWidget } from '../../../ui/pages/back_button_widget'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, column, space } from '../../../ui/theme'
import { scanWindow } from '../camera/scan_window'
import { BuyScansPill } from '../pill'
import { useScan } from '../scan_navigation'
import {
  FetchEvent,
  type LostUpload,
  type ScanJob,
  UploadCanceled,
  UploadImageEvent,
  usableScans,
  type VelmorScanBloc,
} from '../velmor_scan_bloc'

export function PreviewImagePage() {
  const { t } = useTranslation()
  const { top, bottom } = useSafeAreaInsets()
  const { width, height } = useWindowDimensions()
  const bloc = useScan()
  const isInFront = useIsFocused()
  const { photo, isSending } = useBlocState(bloc, (state) => ({
    photo: state.croppedImage?.uri,
    isSending: state.job.uploadStatus === 'inProgress',
  }))
  useBlocListener(bloc, (before, { job }) => {
    if (isInFront && before.job.uploadStatus !== job.uploadStatus) followUpload(job, bloc)
  })
  useProgressDialog(isInFront && isSending, { onCancel: () => bloc.add(new UploadCanceled()) })

  return (
    <View style={styles.page}>
      {isInFront && <StatusBar style="light" />}
      <Image source={photo} contentFit="cover" blurRadius={10} accessibilityLabel="" style={StyleSheet.absoluteFill} />
      <View style={[StyleSheet.absoluteFill, styles.veil]} />
      <View style={[styles.bar, { paddingTop: top + space.s }]}>
        <BackButtonWidget color={colors.onPrimary} onPress={pop} />
        <BuyScansPill />
      </View>
      <View style={styles.photo}>
        <Image
          source={photo}
          contentFit="contain"
          accessible
          accessibilityLabel={t('velmorScan.preview')}
          style={[styles.cropped, { aspectRatio: (scanWindow.width * width) / (scanWindow.height * height) }]}
          testID="scan_photo"
        />
      </View>
      <View style={[styles.below, { paddingBottom: Math.max(bottom, space.m) + space.s }]}>
        <StartOrBuyScans bloc={bloc} />
      </View>
    </View>
  )
}

function StartOrBuyScans({ bloc }: { readonly bloc: VelmorScanBloc }) {
  const { t } = useTranslation()
  const { status, scans } = useBlocState(bloc, (state) => ({ status: state.status, scans: usableScans(state) }))
  if (status === 'initial' || status === 'inProgress')
    return <Button label={t('velmorScan.startAnalyze')} isBusy onPress={() => {}} />
  if (status === 'failure' || scans === 'unknown') {
    return (
      <View style={styles.card}>
        <Text kind="headline" isHeader centered>
          {t('velmorScan.loadFailed')}
        </Text>
        <Button label={t('app.tryAgain')} onPress={() => bloc.add(new FetchEvent())} testID="scan_reload" />
      </View>
    )
  }
  if (scans !== 'expired' && scans > 0) {
    return (
      <Button
        label={t('velmorScan.startAnalyze')}
        icon="forward"
        isSpending
        onPress={() => bloc.add(new UploadImageEvent())}
        testID="scan_start"
      />
    )
  }
  return (
    <View style={styles.card} testID="scan_limit">
      <Text kind="headline" isHeader centered>
        {t(scans === 'expired' ? 'velmorScan.packageExpired' : 'velmorScan.reachedTheScanLimit')}
      </Text>
      <Text kind="subheadline" color="textSoft" centered>
        {t('velmorScan.reachedTheScanLimitDescription')}
      </Text>
      <Button label={t('velmorScan.buyScans')} onPress={() => void push('/velmor-scan-package')} />
    </View>
  )
}

function followUpload(job: ScanJob, bloc: VelmorScanBloc): void {
  switch (job.uploadStatus) {
    case 'success':
      void push('/static-progress-page', { id: job.id })
      break
    case 'failure':
    case 'limitExceeded':
      popWith('/preview-image', job.uploadStatus)
      break
    case 'notSent':
    case 'unclear':
      void offerToSendAgain(job.uploadStatus, bloc)
  }
}

async function offerToSendAgain(outcome: LostUpload, bloc: VelmorScanBloc): Promise<void> {
  const t = i18next.t
  const isConfirmed = await showAppAlertDialog<boolean>({
    title: t(`velmorScan.lost.${outcome}Title`),
    content: t(`velmorScan.lost.${outcome}`),
    buttons: [
      { label: t('velmorScan.notNow'), answer: false },
      { label: t('velmorScan.sendAgain'), isSpending: true, answer: true },
    ],
    isDismissible: true,
    testID: 'scan_lost',
  })
  if (isConfirmed) bloc.add(new UploadImageEvent())
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#000000' },
  veil: { backgroundColor: '#0F1F1D66' },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: space.xs,
    paddingRight: space.m,
  },
  photo: { flex: 1, paddingVertical: space.l, alignItems: 'center', justifyContent: 'center' },
  cropped: { width: '75%', maxHeight: '100%', borderRadius: 20 },
  below: { ...column, paddingHorizontal: space.m },
  card: { ...AppBoxDecoration.card, gap: space.s, padding: space.l },
})
