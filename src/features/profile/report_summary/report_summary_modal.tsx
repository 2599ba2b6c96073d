import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { build, isCompanySite } from '../../../session/build_settings'
import { launchUrl } from '../../../state/launch_url'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { type Close, showSheet } from '../../../ui/dialogs/dialog_stack'
import { SegmentedControl } from '../../../ui/forms/segmented_control'
import { useSubmission } from '../../../ui/forms/submission'
import { Markdown } from '../../../ui/markdown'
import { onNavigateTo } from '../../../ui/navigation/server_navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { OutcomeAnimation } from '../../../ui/pictures/outcome_animation'
import { space } from '../../../ui/theme'
import { ConsentStatusWidget } from './consent_status_widget'
import {
  DownloadReportSummary,
  isCanDownloadReport,
  ReportSummaryBloc,
  SetLanguageEvent,
  Started,
} from './report_summary_bloc'

/** Resolves to true if the user has requested the summary. */
export function showDownloadReportSummaryModal(): Promise<boolean | undefined> {
  return showSheet<boolean>((close) => <ReportSummary close={close} />, { testID: 'report_summary' })
}

function ReportSummary({ close }: { readonly close: Close<boolean> }) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ReportSummaryBloc())
  const state = useBlocState(bloc, (state) => state)
  const { pageStatus, errorMessage, consentStatuses, selectedLanguage } = state
  const canDownload = isCanDownloadReport(state)
  const [isRequested, setIsRequested] = useState(false)
  useEffect(() => bloc.add(new Started()), [bloc])
  useSubmission(bloc, { onSuccess: () => setIsRequested(true) })

  if (isRequested) return <ReportIsReadyWidget content={consentStatuses?.reportSummaryContent} close={close} />
  return (
    <DialogContent
      title={t('reportSummary.yourReportSummary')}
      buttons={[
        {
          label: t('reportSummary.downloadReportSummary'),
          isDisabled: !canDownload,
          onPress: () => bloc.add(new DownloadReportSummary()),
          testID: 'report_summary_request',
        },
        { label: t('dialog.cancelButton'), onPress: () => close() },
      ]}
      isStacked
    >
      <View style={styles.content}>
        <LoadedContent
          status={pageStatus}
          errorMessage={errorMessage}
          data={consentStatuses}
          onReload={() => bloc.add(new Started())}
        >
          {({ details, consentStatuses: consents }) => (
            <>
              {details && <Markdown text={withLineBreaks(details)} kind="subheadline" onLink={follow} />}
              <ConsentStatusWidget consents={consents} onViewed={() => bloc.add(new Started())} />
              {canDownload && (
                <SegmentedControl
                  label={t('reportSummary.language')}
                  segments={[
                    { value: 'en', label: 'English' },
                    { value: 'th', label: 'ไทย' },
                  ]}
                  chosen={selectedLanguage}
                  onChosen={(language) => bloc.add(new SetLanguageEvent({ language }))}
                />
              )}
            </>
          )}
        </LoadedContent>
      </View>
    </DialogContent>
  )
}

interface ReportIsReadyProps {
  readonly content: string | null | undefined
  readonly close: Close<boolean>
}

function ReportIsReadyWidget({ content, close }: ReportIsReadyProps) {
  const { t } = useTranslation()
  return (
    <DialogContent
      picture={<OutcomeAnimation outcome="done" />}
      title={t('reportSummary.youReportSummaryIsReady')}
      buttons={[{ label: t('dialog.closeButton'), onPress: () => close(true) }]}
    >
      {content && <Markdown text={withLineBreaks(content)} centered />}
    </DialogContent>
  )
}

/** The server sends '::enter::' instead of line breaks. */
const withLineBreaks = (text: string): string => text.replaceAll('::enter::', '\n')

function follow(href: string): void {
  const uri = new URL(href, build().BASE_URL)
  if (isCompanySite(uri.origin)) void onNavigateTo(uri.pathname, 'route_with_arguments', { uri })
  else void launchUrl(href)
}

const styles = StyleSheet.create({
  // Prevents the sheet from moving when its content has loaded.
  content: { minHeight: 280, gap: space.m },
})
