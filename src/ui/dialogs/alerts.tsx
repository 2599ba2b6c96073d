import i18next from 'i18next'
import { type ComponentProps, type ReactNode, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { AccessibilityInfo, ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native'
import { Button } from '../button'
import { Text } from '../text'
import { colors, space } from '../theme'
import { type Close, type Dismissible, openDialog, showDialog, showSheet } from './dialog_stack'
import { hideNotice } from './notice'

interface AlertButton<Answer> extends Omit<DialogButton, 'onPress'> {
  readonly answer?: Answer
}

interface Alert<Answer> extends Pick<DialogContentProps, 'picture' | 'title'> {
  readonly content?: ReactNode
  /** By default one that closes it. */
  readonly buttons?: readonly AlertButton<Answer>[]
  /** A tap outside and the back button close it, without an answer: by default a sheet, but no dialog. */
  readonly isDismissible?: Dismissible
  readonly testID?: string
}

/** Says something, or asks. Resolves to the answer of the button. */
export function showAppAlertDialog<Answer = void>(alert: Alert<Answer>): Promise<Answer | undefined> {
  const { isDismissible = false, testID } = alert
  return showDialog<Answer>((close) => <AlertView {...alert} close={close} />, { isDismissible, testID })
}

/** The same in a sheet. */
export function showAlertSheet<Answer = void>(alert: Alert<Answer>): Promise<Answer | undefined> {
  const { isDismissible, testID } = alert
  return showSheet<Answer>((close) => <AlertView {...alert} close={close} textColor="textSoft" />, {
    isDismissible,
    testID,
  })
}

/** What went wrong, in the words given, with a button that closes it. */
export function showErrorAlert(message: string, title?: string, testID = 'error_dialog'): Promise<void> {
  return showAppAlertDialog({ title, content: message, isDismissible: true, testID })
}

/**
 * Asks to wait. Returns what closes it. What a notice said of the last try is over. It can't be dismissed, unless
 * `onGivenUp` says what then happens.
 */
export function showProgressDialog(onGivenUp?: () => void): () => void {
  hideNotice()
  const { answer, close } = openDialog<'done'>(
    'dialog',
    () => <ProgressView onGivenUp={onGivenUp && (() => close())} />,
    {
      isDismissible: onGivenUp ? 'byBackButton' : false,
      testID: 'progress_dialog',
    },
  )
  if (onGivenUp) void answer.then((end) => end ?? onGivenUp())
  return () => close('done')
}

/** Asks to wait for as long as this is true. */
export function useProgressDialog(isBusy: boolean, onGivenUp?: () => void): void {
  const latest = useRef(onGivenUp)
  latest.current = onGivenUp
  useEffect(() => (isBusy ? showProgressDialog(latest.current && (() => latest.current?.())) : undefined), [isBusy])
}

interface AlertViewProps<Answer> extends Alert<Answer> {
  readonly close: Close<Answer>
  readonly textColor?: 'textSoft'
}

function AlertView<Answer>({ picture, title, content, buttons, close, textColor }: AlertViewProps<Answer>) {
  const shown = buttons ?? [{ label: i18next.t('dialog.closeButton') }]
  return (
    <DialogContent
      picture={picture}
      title={title}
      buttons={shown.map(({ answer, ...button }) => ({ ...button, onPress: () => close(answer) }))}
    >
      {typeof content === 'string' ? (
        <Text color={textColor} centred>
          {content}
        </Text>
      ) : (
        content
      )}
    </DialogContent>
  )
}

type DialogButton = Pick<ComponentProps<typeof Button>, 'label' | 'kind' | 'isDisabled' | 'onPress' | 'testID'>

interface DialogContentProps {
  /** Above the title. */
  readonly picture?: ReactNode
  readonly title?: string
  /** They stay in sight while the rest scrolls. The last one stands out, unless they say otherwise. */
  readonly buttons?: readonly DialogButton[]
  readonly children?: ReactNode
}

/** The inside of dialogs and sheets: a picture, a title, what there is to say, and buttons side by side. */
export function DialogContent({ picture, title, buttons, children }: DialogContentProps) {
  // Nothing else tells the screen reader of a phone that a dialog has opened.
  useEffect(() => {
    if (title) AccessibilityInfo.announceForAccessibility(title)
  }, [title])
  return (
    <>
      {/* Arrow keys scroll only what can have the focus. */}
      <ScrollView
        tabIndex={0}
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        contentContainerStyle={styles.content}
      >
        {picture && <View style={styles.picture}>{picture}</View>}
        {title && (
          <Text kind="title_3" isHeader centred>
            {title}
          </Text>
        )}
        {children}
      </ScrollView>
      {buttons && (
        <View style={styles.buttons}>
          {buttons.map((button, place) => (
            <Button
              key={button.label}
              {...button}
              kind={button.kind ?? (place === buttons.length - 1 ? 'primary' : 'secondary')}
              style={styles.button}
            />
          ))}
        </View>
      )}
    </>
  )
}

function ProgressView({ onGivenUp }: { readonly onGivenUp?: () => void }) {
  const { t } = useTranslation()
  return (
    <View style={styles.progress} accessibilityLiveRegion="polite">
      <ActivityIndicator color={colors.primary} aria-hidden />
      <Text>{t('dialog.pleaseWait')}</Text>
      {/* Not every phone has a back button. */}
      {onGivenUp && (
        <Button label={t('dialog.cancelButton')} kind="secondary" onPress={onGivenUp} style={styles.giveUp} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { padding: space.l, paddingBottom: space.m, gap: space.s },
  picture: { alignItems: 'center' },
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    paddingHorizontal: space.l,
    paddingBottom: space.l,
    paddingTop: space.s,
  },
  button: { flexGrow: 1, minWidth: '40%', maxWidth: '100%' },
  giveUp: { marginLeft: 'auto', marginRight: -space.s, marginVertical: -space.m, paddingHorizontal: space.s },
  progress: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.l },
})
