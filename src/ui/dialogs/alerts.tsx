import i18next from 'i18next'
import { type ComponentProps, type ReactNode, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { AccessibilityInfo, ActivityIndicator, Platform, ScrollView, StyleSheet, View } from 'react-native'
import { delayOf } from '../../core/wait'
import { Button } from '../button'
import { Text } from '../text'
import { colors, space } from '../theme'
import { type Close, type Dismissible, openDialog, showDialog, showSheet } from './dialog_stack'
import { hideNotice } from './notice'

interface AlertButton<Answer> extends Omit<DialogButton, 'onPress'> {
  readonly answer?: Answer
}

interface Alert<Answer> extends Pick<DialogContentProps, 'picture' | 'title' | 'isStacked'> {
  readonly content?: ReactNode
  /** Defaults to a close button. */
  readonly buttons?: readonly AlertButton<Answer>[]
  /** Defaults to true for sheets, and to 'byBackButton' for dialogs. */
  readonly isDismissible?: Dismissible
  readonly testID?: string
}

/**
 * Resolves to the `answer` of the tapped button. If the user dismisses the dialog, it resolves to the `answer` of its
 * only button, or to undefined if there are several buttons.
 */
export function showAppAlertDialog<Answer = void>(alert: Alert<Answer>): Promise<Answer | undefined> {
  const { buttons = [], isDismissible = 'byBackButton', testID } = alert
  const dismissAnswer = buttons.length === 1 ? buttons[0]?.answer : undefined
  return showDialog<Answer>((close) => <AlertView {...alert} close={close} />, { isDismissible, dismissAnswer, testID })
}

export function showAlertSheet<Answer = void>(alert: Alert<Answer>): Promise<Answer | undefined> {
  const { isDismissible, testID } = alert
  return showSheet<Answer>((close) => <AlertView {...alert} close={close} textColor="textSoft" />, {
    isDismissible,
    testID,
  })
}

export function showErrorAlert(message: string, title?: string, testID = 'error_dialog'): Promise<void> {
  return showAppAlertDialog({ title, content: message, isDismissible: true, testID })
}

interface ProgressOptions {
  readonly onCancel?: () => void
  /** If true, the dialog says after 10 seconds that the customer's bank needs more time. */
  readonly isCardPayment?: boolean
}

/** Shows "Please wait" until you call the returned function. */
export function showProgressDialog({ onCancel, isCardPayment }: ProgressOptions = {}): () => void {
  hideNotice() // an old notice may be about an earlier attempt
  const { answer, close } = openDialog<'done'>(
    'dialog',
    () => <ProgressView onCancel={onCancel && (() => close())} isCardPayment={isCardPayment} />,
    {
      isDismissible: onCancel ? 'byBackButton' : false,
      testID: 'progress_dialog',
    },
  )
  if (onCancel) void answer.then((result) => result ?? onCancel())
  return () => close('done')
}

export function useProgressDialog(isBusy: boolean, options: ProgressOptions = {}): void {
  const latest = useRef(options)
  latest.current = options
  useEffect(() => {
    if (!isBusy) return
    const { onCancel, isCardPayment } = latest.current
    return showProgressDialog({ onCancel: onCancel && (() => latest.current.onCancel?.()), isCardPayment })
  }, [isBusy])
}

interface AlertViewProps<Answer> extends Alert<Answer> {
  readonly close: Close<Answer>
  readonly textColor?: 'textSoft'
}

function AlertView<Answer>({ picture, title, content, buttons, isStacked, close, textColor }: AlertViewProps<Answer>) {
  const { t } = useTranslation()
  const shownButtons = buttons ?? [{ label: t('dialog.closeButton') }]
  return (
    <DialogContent
      picture={picture}
      title={title}
      isStacked={isStacked}
      buttons={shownButtons.map(({ answer, ...button }) => ({ ...button, onPress: () => close(answer) }))}
    >
      {typeof content === 'string' ? (
        <Text color={textColor} centered>
          {content}
        </Text>
      ) : (
        content
      )}
    </DialogContent>
  )
}

type DialogButton = Pick<
  ComponentProps<typeof Button>,
  'label' | 'kind' | 'isSpending' | 'isDisabled' | 'onPress' | 'testID'
>

interface DialogContentProps {
  readonly picture?: ReactNode
  readonly title?: string
  /** By default, the last button is the primary button. If the buttons are stacked, it is the first one. */
  readonly buttons?: readonly DialogButton[]
  /** Shows the buttons one below the other. */
  readonly isStacked?: boolean
  readonly children?: ReactNode
}

export function DialogContent({ picture, title, buttons = [], isStacked = false, children }: DialogContentProps) {
  const primaryIndex = isStacked ? 0 : buttons.length - 1
  // On phones, screen readers don't announce new dialogs automatically.
  useEffect(() => {
    if (title) AccessibilityInfo.announceForAccessibility(title)
  }, [title])
  return (
    <>
      {/* `tabIndex` lets keyboard users scroll the content. */}
      <ScrollView
        tabIndex={0}
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        contentContainerStyle={styles.content}
      >
        {picture && <View style={styles.picture}>{picture}</View>}
        {title && (
          <Text kind="title_3" isHeader centered>
            {title}
          </Text>
        )}
        {children}
      </ScrollView>
      {buttons.length > 0 && (
        <View style={styles.bottom}>
          <View style={styles.buttons}>
            {buttons.map((button, index) => (
              <Button
                key={button.label}
                {...button}
                kind={button.kind ?? (index === primaryIndex ? 'primary' : 'secondary')}
                style={[styles.button, isStacked && styles.stacked]}
              />
            ))}
          </View>
        </View>
      )}
    </>
  )
}

function ProgressView({ onCancel, isCardPayment }: ProgressOptions) {
  const { t } = useTranslation()
  const [isSlow, setIsSlow] = useState(false)
  useEffect(() => {
    if (!isCardPayment) return
    const timer = setTimeout(() => {
      setIsSlow(true)
      // iOS has no live regions.
      if (Platform.OS === 'ios') AccessibilityInfo.announceForAccessibility(i18next.t('dialog.slowBank'))
    }, delayOf(10_000))
    return () => clearTimeout(timer)
  }, [isCardPayment])
  return (
    <View style={styles.progress} accessibilityLiveRegion="polite">
      <ActivityIndicator color={colors.primary} aria-hidden />
      <Text style={styles.progressText}>{t(isSlow ? 'dialog.slowBank' : 'dialog.pleaseWait')}</Text>
      {/* iPhones have no back button, so the dialog needs a cancel button. */}
      {onCancel && (
        <Button label={t('dialog.cancelButton')} kind="secondary" onPress={onCancel} style={styles.cancel} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { padding: space.l, paddingBottom: space.m, gap: space.s },
  picture: { alignItems: 'center' },
  bottom: { paddingHorizontal: space.l, paddingBottom: space.l, paddingTop: space.s },
  // No padding here, because on phones `minWidth: '40%'` would include it.
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  button: { flexGrow: 1, minWidth: '40%', maxWidth: '100%' },
  stacked: { minWidth: '100%' },
  cancel: { marginLeft: 'auto', marginRight: -space.s, marginVertical: -space.m, paddingHorizontal: space.s },
  progress: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.l },
  progressText: { flexShrink: 1 },
})
