import { useIsFocused } from '@react-navigation/native'
import { useCallback, useEffect, useState, useSyncExternalStore } from 'react'
import { wait } from '../../core/wait'
import { attempt } from '../../telemetry/error_log'
import { onDialogsChanged, openDialogs } from '../../ui/dialogs/dialog_stack'
import { useShowCase } from '../../ui/feature_tour/show_case_widget'

interface QueuedDialog {
  /** Milliseconds to wait after all pages, dialogs and tours above the dashboard have closed. */
  readonly delay: number
  /** Opens the dialog. The next dialog opens after the returned promise has resolved. */
  readonly show: () => unknown
}

/** Adds a dialog to the queue. The returned function removes the dialog from the queue. */
export type EnqueueDialog = (delay: number, show: QueuedDialog['show']) => () => void

/**
 * Shows the dialogs of the dashboard one after another. A dialog only opens while no other page, dialog or tour is
 * open.
 */
export function useDialogQueue(): EnqueueDialog {
  const tour = useShowCase()
  const hasTour = useSyncExternalStore(tour.subscribe, () => tour.activeKey !== null)
  const hasDialog = useSyncExternalStore(onDialogsChanged, openDialogs).length > 0
  const isInFront = useIsFocused()
  const [queue, setQueue] = useState<readonly QueuedDialog[]>([])
  const [isShowing, setIsShowing] = useState(false)
  const isFree = isInFront && !hasTour && !hasDialog && !isShowing
  const [next] = queue

  useEffect(() => {
    if (!next || !isFree) return
    let isCancelled = false
    void wait(next.delay).then(async () => {
      if (isCancelled) return
      setIsShowing(true)
      setQueue((dialogs) => dialogs.filter((dialog) => dialog !== next))
      await attempt(async () => next.show())
      setIsShowing(false)
    })
    return () => {
      isCancelled = true
    }
  }, [next, isFree])

  return useCallback((delay, show) => {
    const dialog = { delay, show }
    setQueue((dialogs) => [...dialogs, dialog])
    return () => setQueue((dialogs) => dialogs.filter((other) => other !== dialog))
  }, [])
}
