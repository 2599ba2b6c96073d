import { type ReactNode, useContext, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import type { FailureReason } from '../../api/load_and_send'
import type { ApiStatus } from '../../api/reply'
import { showNotice } from '../dialogs/notice'
import { failureMessage } from '../failure_message'
import { IsTabOpenContext } from '../navigation/in_front'
import { DNALoading } from '../pictures/dna_loading'
import { colors, radius, space } from '../theme'
import { ServerNotResponseWidget } from './server_not_response_widget'

interface Progress {
  readonly status: ApiStatus
  readonly errorMessage: FailureReason
  readonly onReload: () => void
  readonly whileLoading?: ReactNode
}

/** `children` is not called while `data` is null. */
type Content<Data> =
  | { readonly data: Data | null | undefined; readonly children: (data: Data) => ReactNode }
  | { readonly data?: never; readonly children: () => ReactNode }

/** Shows a loading animation, an error or the content. The content stays visible during a reload. */
export function LoadedContent<Data>({
  status,
  errorMessage,
  onReload,
  whileLoading = <DNALoading />,
  ...content
}: Progress & Content<Data>) {
  const hasLoaded = useRef(false)
  if (status === 'initial') hasLoaded.current = false
  if (status === 'success') hasLoaded.current = true
  const isLoaded = hasLoaded.current && !('data' in content && content.data == null)

  const hasReloadFailed = isLoaded && status === 'failure'
  if (isLoaded) {
    return (
      <>
        {'data' in content ? content.children(content.data as Data) : content.children()}
        {status === 'inProgress' && <ReloadSpinner />}
        {hasReloadFailed && <ReloadFailedNotice reason={errorMessage} />}
      </>
    )
  }
  if (status === 'initial' || status === 'inProgress') return whileLoading
  return <ServerNotResponseWidget message={errorMessage} onReload={onReload} />
}

/** Waits until the user opens the tab, and then shows the notice. */
function ReloadFailedNotice({ reason }: { readonly reason: FailureReason }) {
  const isShown = useContext(IsTabOpenContext)
  const message = useRef<string | null>(failureMessage(reason))
  useEffect(() => {
    if (!isShown || message.current === null) return
    showNotice(message.current)
    message.current = null
  }, [isShown])
  return null
}

function ReloadSpinner() {
  const { t } = useTranslation()
  return (
    <View style={styles.spinnerArea}>
      <View style={styles.spinner}>
        <ActivityIndicator color={colors.primary} accessibilityLabel={t('dialog.pleaseWait')} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  spinnerArea: { position: 'absolute', top: space.m, left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
  spinner: {
    padding: space.s,
    borderRadius: radius.round,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
})
