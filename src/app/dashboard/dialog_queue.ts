import { useIsFocused } from '@react-navigation/native'
import { useCallback, useEffect, useState, useSyncExternalStore } from 'react'
import { wait } from '../../core/wait'
import { attempt } from '../../telemetry/error_log'
import { onDialogsChanged, openDialogs } from '../../ui/dialogs/dialog_stack'
import { useShowCase } from '../../ui/feature_tour/show_case_widget'

interface QueuedDialog {
  /** Milliseconds that the dashboard must be in front before the dialog opens. */
  readonly delay: number
  readonly show: () => unknown
}

export type EnqueueDialog = (delay: number, show: QueuedDialog['show']) => () => void

/** Opens the dialogs of the dashboard one after another. */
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
    let isCanceled = false
    void wait(next.delay).then(async () => {
      if (isCanceled) return
      setIsShowing(true)
      setQueue((dialogs) => dialogs.filter((dialog) => dialog !== next))
      await attempt(async () => next.show())
      setIsShowing(false)
    })
    return () => {
      isCanceled = true
    }
  }, [next, isFree])

  return useCallback((delay, show) => {
    const dialog = { delay, show }
    setQueue((dialogs) => [...dialogs, dialog])
    return () => setQueue((dialogs) => dialogs.filter((other) => other !== dialog))
  }, [])
}
