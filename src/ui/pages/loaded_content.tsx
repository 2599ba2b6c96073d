import { type ReactNode, useContext, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import type { FailureReason } from '../../api/load_and_send'
import type { ApiStatus } from '../../api/reply'
import { showNotice } from '../dialogs/notice'
import { ShownContext } from '../navigation/in_front'
import { DNALoading } from '../pictures/dna_loading'
import { colors, radius, space } from '../theme'
import { whyItFailed } from '../why_it_failed'
import { ServerNotResponseWidget } from './server_not_response_widget'

interface Progress {
  readonly status: ApiStatus
  readonly errorMessage: FailureReason
  readonly onReload: () => void
  /** The first time, in place of the turning strand. */
  readonly whileLoading?: ReactNode
}

/** A page that draws what the servers have sent gets it from here, and need not ask whether it is there. */
type Content<Data> =
  | { readonly data: Data | null | undefined; readonly children: (data: Data) => ReactNode }
  | { readonly data?: never; readonly children: () => ReactNode }

/**
 * What a page shows of the servers: that it is on its way, that it did not come, or the content itself. What is there
 * stays while it loads anew, and when that fails; "initial" begins from the start.
 */
export function LoadedContent<Data>({
  status,
  errorMessage,
  onReload,
  whileLoading = <DNALoading />,
  ...content
}: Progress & Content<Data>) {
  const wasThere = useRef(false)
  if (status === 'initial') wasThere.current = false
  if (status === 'success') wasThere.current = true
  const isThere = wasThere.current && !('data' in content && content.data == null)

  const hasFailedAnew = isThere && status === 'failure'
  if (isThere) {
    return (
      <>
        {'data' in content ? content.children(content.data as Data) : content.children()}
        {status === 'inProgress' && <LoadingAnew />}
        {hasFailedAnew && <FailedAnew reason={errorMessage} />}
      </>
    )
  }
  if (status === 'initial' || status === 'inProgress') return whileLoading
  return <ServerNotResponseWidget message={errorMessage} onReload={onReload} />
}

/** It is said once, whatever the state says later about other calls; by a tab that is not open, when it is. */
function FailedAnew({ reason }: { readonly reason: FailureReason }) {
  const isShown = useContext(ShownContext)
  const message = useRef<string | null>(whyItFailed(reason))
  useEffect(() => {
    if (!isShown || message.current === null) return
    showNotice(message.current)
    message.current = null
  }, [isShown])
  return null
}

/** Lies on what the page shows meanwhile. */
function LoadingAnew() {
  const { t } = useTranslation()
  return (
    <View style={styles.place}>
      <View style={styles.sign}>
        <ActivityIndicator color={colors.primary} accessibilityLabel={t('dialog.pleaseWait')} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  place: { position: 'absolute', top: space.m, left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
  sign: {
    padding: space.s,
    borderRadius: radius.round,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
})
