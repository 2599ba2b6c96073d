import { useTranslation } from 'react-i18next'
import { Image, StyleSheet } from 'react-native'
import { AppConfig, build } from '../../../session/build_settings'
import { mainTab } from '../../../state/dashboard_tabs'
import { launchUrl } from '../../../state/launch_url'
import { Button } from '../../../ui/button'
import { DialogContent, showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { useSubmission } from '../../../ui/forms/submission'
import { Markdown } from '../../../ui/markdown'
import { openTab } from '../../../ui/navigation/go_home'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { type CareAppointmentBloc, SkipConsultSubmittedEvent } from './care_appointment_bloc'

interface HubConsultPageProps {
  readonly bloc: CareAppointmentBloc
  readonly onlySurvey: boolean | undefined
  readonly onBack: () => void
  readonly onBook: () => void
}

/** Shown after the questions. Offers to book or skip the consultation. */
export function HubConsultPage({ bloc, onlySurvey, onBack, onBook }: HubConsultPageProps) {
  const { t } = useTranslation()
  useSubmission(bloc, {
    statusOf: ({ skipConsultStatus }) => skipConsultStatus,
    onSuccess: () => openTab(mainTab()),
    onFailure: () =>
      void showAppAlertDialog({
        title: t('alertDialog.somethingWentWrong'),
        content: t('settingChangePassword.PleaseTryAgainLater'),
        isDismissible: false,
        testID: 'error_dialog',
      }),
  })
  const buttons = onlySurvey ? (
    <Button
      label={t(AppConfig.isDNA ? 'registerKitComplete.seeReportBtn' : 'careConsultPaymentSuccessPage.backToCareButton')}
      onPress={() => openTab(mainTab())}
    />
  ) : (
    <>
      <Button label={t('skipConsult.bookConsultation')} kind="accent" onPress={onBook} testID="book_consultation" />
      <Button
        label={t('skipConsult.skipConsultation')}
        kind="secondary"
        onPress={() => void showSkipConfirmation(() => bloc.add(new SkipConsultSubmittedEvent()))}
        testID="skip_consultation"
      />
    </>
  )
  return (
    <Page onBack={onBack} bottom={buttons}>
      <ScrollContent style={styles.content}>
        <Image source={require('../../../../assets/images/survey_without_consult.png')} style={styles.picture} />
        <Text kind="title_2" isHeader centered>
          {t('skipConsult.thankYou')}
        </Text>
        <Text color="textSoft" centered>
          {t(onlySurvey ? 'skipConsult.doctorTeamInfo' : 'skipConsult.consultExplanation')}
        </Text>
      </ScrollContent>
    </Page>
  )
}

/** Asks whether to skip the consultation. The sheet stays open, so that the member can retry if the request fails. */
function showSkipConfirmation(onConfirmed: () => void): Promise<void> {
  return showSheet<void>((close) => <SkipConfirmation onConfirmed={onConfirmed} close={close} />, {
    testID: 'skip_sheet',
  })
}

interface SkipConfirmationProps {
  readonly onConfirmed: () => void
  readonly close: () => void
}

function SkipConfirmation({ onConfirmed, close }: SkipConfirmationProps) {
  const { t } = useTranslation()
  return (
    <DialogContent
      picture={<Image source={require('../../../../assets/images/skip_consult_confirm.png')} style={styles.question} />}
      title={t('skipConsult.confirmSkip')}
      buttons={[
        { label: t('dialog.cancelButton'), onPress: close },
        { label: t('followUp.confirm'), onPress: onConfirmed, testID: 'skip_confirm' },
      ]}
    >
      <Markdown
        text={t('skipConsult.skipWarning', { url: build().LINE_URL })}
        color="textSoft"
        centered
        onLink={(url) => void launchUrl(url)}
      />
    </DialogContent>
  )
}

const styles = StyleSheet.create({
  content: { justifyContent: 'center' },
  picture: { width: 273, height: 210, alignSelf: 'center' },
  question: { width: 234, height: 180 },
})
