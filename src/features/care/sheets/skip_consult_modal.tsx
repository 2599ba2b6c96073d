import i18next from 'i18next'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet } from 'react-native'
import { otherApps } from '../../../platform/other_apps'
import { build } from '../../../session/build_settings'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt } from '../../../telemetry/error_log'
import { DialogContent, showAlertSheet } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { OutcomeAnimation } from '../../../ui/pictures/outcome_animation'
import { Text } from '../../../ui/text'

export function showSkipConsultModal(): Promise<true | undefined> {
  const t = i18next.t
  return showAlertSheet<true>({
    picture: <Image source={require('../../../../assets/images/skip_consult.png')} style={styles.picture} />,
    title: t('followUp.confirmCancellationOfResultTracking'),
    content: t('followUp.canCancelTheDoctorConsultation'),
    buttons: [
      { label: t('followUp.cancel') },
      { label: t('followUp.confirm'), answer: true, testID: 'skip_consult_confirm' },
    ],
    testID: 'skip_consult_sheet',
  })
}

export function showSkipConsultSuccessModal(): Promise<void> {
  return showSheet<void>((close) => <Skipped close={close} />, { testID: 'skip_consult_success_sheet' })
}

function Skipped({ close }: { readonly close: () => void }) {
  const { t } = useTranslation()
  function contact(): void {
    void analyticsRepository.logContactSupportEvent()
    // `launchUrl` would log another event.
    void attempt(() => otherApps.open(build().LINE_URL))
  }
  return (
    <DialogContent
      picture={<OutcomeAnimation outcome="done" />}
      title={t('followUp.canceledTitle')}
      buttons={[
        { label: t('followUp.addLine'), onPress: contact, testID: 'add_line' },
        { label: t('followUp.close'), onPress: close },
      ]}
    >
      <Text color="textSoft" centered>
        {t('followUp.canceledSubTitle')}
      </Text>
    </DialogContent>
  )
}

const styles = StyleSheet.create({
  picture: { width: 234, height: 180 },
})
