import type { ReactNode } from 'react'
import { Listeners } from '../../core/listeners'
import { dismissKeyboard } from '../../platform/keyboard_space'
import { isPageOpen, onPagesChanged, topPageId } from '../navigation/navigation'

export type Close<Answer> = (answer?: Answer) => void

/** If true, the back button or a tap outside closes the dialog. 'byBackButton' ignores taps outside. */
export type Dismissible = boolean | 'byBackButton'

interface DialogOptions<Answer> {
  /** Defaults to true. */
  readonly isDismissible?: Dismissible
  /** The answer if the user dismisses the dialog. */
  readonly dismissAnswer?: Answer
  /** If true, the dialog has no white background. */
  readonly isBare?: boolean
  /** If true, the dialog stays open when the page changes. */
  readonly isAppWide?: boolean
  readonly testID?: string
}

/** The dialog with the highest ID is on top. App-wide dialogs must cover all other dialogs. */
const APP_WIDE_ID_OFFSET = 1_000_000

export interface OpenDialog {
  readonly id: number
  readonly kind: 'dialog' | 'sheet' | 'fullScreen'
  readonly isDismissible: Dismissible
  readonly isBare: boolean
  readonly testID?: string
  /** The dialog is only visible on this page. Null for app-wide dialogs. */
  readonly pageId: string | null
  readonly isHidden: boolean
  readonly content: () => ReactNode
  readonly close: () => void
  /** Call this function instead of `close` if the user dismisses the dialog. */
  readonly dismiss: () => void
}

let dialogs: readonly OpenDialog[] = []
let dialogsOpened = 0
const listeners = new Listeners()

/** Shows a dialog in the middle of the screen. Resolves to undefined if the user dismisses the dialog. */
export function showDialog<Answer>(
  content: Content<Answer>,
  options?: DialogOptions<Answer>,
): Promise<Answer | undefined> {
  return openDialog('dialog', content, options).answer
}

/** Shows a dialog at the bottom of the screen. Resolves to undefined if the user dismisses the dialog. */
export function showSheet<Answer>(
  content: Content<Answer>,
  options?: DialogOptions<Answer>,
): Promise<Answer | undefined> {
  return openDialog('sheet', content, options).answer
}

export function showFullScreen<Answer>(
  content: Content<Answer>,
  options?: DialogOptions<Answer>,
): Promise<Answer | undefined> {
  return openDialog('fullScreen', content, options).answer
}

type Content<Answer> = (close: Close<Answer>) => ReactNode

/** The returned `close` function lets the app close the dialog. */
export function openDialog<Answer>(
  kind: OpenDialog['kind'],
  content: Content<Answer>,
  { isDismissible = true, dismissAnswer, isBare = false, isAppWide = false, testID }: DialogOptions<Answer> = {},
): { readonly answer: Promise<Answer | undefined>; readonly close: Close<Answer> } {
  dismissKeyboard()
  dialogsOpened += 1
  const id = isAppWide ? dialogsOpened + APP_WIDE_ID_OFFSET : dialogsOpened
  let resolve = (_?: Answer): void => {}
  const answer = new Promise<Answer | undefined>((settle) => {
    resolve = settle
  })
  const close: Close<Answer> = (result) => {
    setDialogs(dialogs.filter((dialog) => dialog.id !== id))
    resolve(result)
  }
  const dialog = {
    id,
    kind,
    isDismissible,
    isBare,
    testID,
    pageId: isAppWide ? null : topPageId(),
    isHidden: false,
    content: () => content(close),
    close: () => close(),
    dismiss: () => close(dismissAnswer),
  }
  setDialogs([...dialogs, dialog].sort((a, b) => a.id - b.id))
  return { answer, close }
}

/** Includes hidden dialogs. The last dialog is on top. */
export const openDialogs = (): readonly OpenDialog[] => dialogs

export const dialogInFront = (): OpenDialog | undefined => dialogs.findLast(({ isHidden }) => !isHidden)

export const onDialogsChanged = listeners.add

function setDialogs(newDialogs: readonly OpenDialog[]): void {
  const page = topPageId()
  const updated = newDialogs.map((dialog) => {
    const isHidden = dialog.pageId !== null && dialog.pageId !== page
    return isHidden === dialog.isHidden ? dialog : { ...dialog, isHidden }
  })
  if (updated.length === dialogs.length && updated.every((dialog, index) => dialog === dialogs[index])) return
  dialogs = updated
  listeners.notify()
}

onPagesChanged(() => {
  for (const dialog of dialogs) {
    if (dialog.pageId !== null && !isPageOpen(dialog.pageId)) dialog.close()
  }
  setDialogs(dialogs)
})
