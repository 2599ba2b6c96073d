import type { ReactNode } from 'react'
import { Listeners } from '../../core/listeners'
import { putKeyboardAway } from '../../platform/keyboard_space'
import { isPageOpen, onPagesChanged, topPageId } from '../navigation/navigation'

/** Closes the dialog; whoever opened it gets the answer. */
export type Close<Answer> = (answer?: Answer) => void

export type Dismissible = boolean | 'byBackButton'

interface DialogOptions {
  /** A tap outside and the back button close it, without an answer. On by default. */
  readonly isDismissible?: Dismissible
  /** The content stands alone on the dimmed page, without the white box. */
  readonly isBare?: boolean
  /** Stays, whatever page comes. */
  readonly isOfWholeApp?: boolean
  readonly testID?: string
}

/** Nothing that a page still has to say covers what concerns the whole app. */
const ABOVE_PAGES = 1_000_000

export interface OpenDialog {
  /** A dialog lies above those with lower ones. */
  readonly id: number
  readonly kind: 'dialog' | 'sheet' | 'fullScreen'
  readonly isDismissible: Dismissible
  readonly isBare: boolean
  readonly testID?: string
  /** A dialog lies on the page from which it was opened: it hides under the next page, and goes with its own. */
  readonly pageId: string | null
  readonly isHidden: boolean
  readonly content: () => ReactNode
  readonly close: () => void
}

let dialogs: readonly OpenDialog[] = []
let dialogsOpened = 0
const listeners = new Listeners()

/** Shows a box in the middle of the screen. Resolves to its answer; to undefined when it is dismissed. */
export function showDialog<Answer>(content: Content<Answer>, options?: DialogOptions): Promise<Answer | undefined> {
  return openDialog('dialog', content, options).answer
}

/** Shows a sheet that slides up from below and is as high as its content. Dragging it down dismisses it too. */
export function showSheet<Answer>(content: Content<Answer>, options?: DialogOptions): Promise<Answer | undefined> {
  return openDialog('sheet', content, options).answer
}

/** Covers the whole screen with what has no page of its own, such as the camera. */
export function showFullScreen<Answer>(content: Content<Answer>, options?: DialogOptions): Promise<Answer | undefined> {
  return openDialog('fullScreen', content, options).answer
}

type Content<Answer> = (close: Close<Answer>) => ReactNode

/** For dialogs that somebody else closes. */
export function openDialog<Answer>(
  kind: OpenDialog['kind'],
  content: Content<Answer>,
  { isDismissible = true, isBare = false, isOfWholeApp = false, testID }: DialogOptions = {},
): { readonly answer: Promise<Answer | undefined>; readonly close: Close<Answer> } {
  putKeyboardAway()
  dialogsOpened += 1
  const id = isOfWholeApp ? dialogsOpened + ABOVE_PAGES : dialogsOpened
  let resolve = (_?: Answer): void => {}
  const answer = new Promise<Answer | undefined>((settle) => {
    resolve = settle
  })
  const close: Close<Answer> = (given) => {
    setDialogs(dialogs.filter((dialog) => dialog.id !== id))
    resolve(given)
  }
  const dialog = {
    id,
    kind,
    isDismissible,
    isBare,
    testID,
    pageId: isOfWholeApp ? null : topPageId(),
    isHidden: false,
    content: () => content(close),
    close: () => close(),
  }
  setDialogs([...dialogs, dialog].sort((one, other) => one.id - other.id))
  return { answer, close }
}

/** All of them, the top one last; only those of the page in front are to be seen. */
export const openDialogs = (): readonly OpenDialog[] => dialogs

export const dialogInFront = (): OpenDialog | undefined => dialogs.findLast(({ isHidden }) => !isHidden)

export const onDialogsChanged = listeners.add

function setDialogs(now: readonly OpenDialog[]): void {
  const page = topPageId()
  const placed = now.map((dialog) => {
    const isHidden = dialog.pageId !== null && dialog.pageId !== page
    return isHidden === dialog.isHidden ? dialog : { ...dialog, isHidden }
  })
  if (placed.length === dialogs.length && placed.every((dialog, place) => dialog === dialogs[place])) return
  dialogs = placed
  listeners.tell()
}

onPagesChanged(() => {
  for (const dialog of dialogs) {
    if (dialog.pageId !== null && !isPageOpen(dialog.pageId)) dialog.close()
  }
  setDialogs(dialogs)
})
