import { useIsFocused } from '@react-navigation/native'
import { useCallback, useEffect, useState, useSyncExternalStore } from 'react'
import { wait } from '../../core/wait'
import { attempt } from '../../telemetry/error_log'
import { onDialogsChanged, openDialogs } from '../../ui/dialogs/dialog_stack'
import { useShowCase } from '../../ui/feature_tour/show_case_widget'

interface Turn {
  /** For so long, nothing else must have been in the way. */
  readonly delay: number
  /** Ends when what it shows is closed. */
  readonly say: () => unknown
}

/** Has something said when its turn comes. The returned function takes that back. */
export type TakeTurn = (delay: number, say: Turn['say']) => () => void

/** What the dashboard has to say by itself, it says one after the other, and never over something else. */
export function useTurns(): TakeTurn {
  const tour = useShowCase()
  const hasTour = useSyncExternalStore(tour.subscribe, () => tour.activeKey !== null)
  const hasDialog = useSyncExternalStore(onDialogsChanged, openDialogs).length > 0
  const isInFront = useIsFocused()
  const [waiting, setWaiting] = useState<readonly Turn[]>([])
  const [isTaken, setIsTaken] = useState(false)
  const isFree = isInFront && !hasTour && !hasDialog && !isTaken
  const [next] = waiting

  useEffect(() => {
    if (!next || !isFree) return
    let isLate = false
    void wait(next.delay).then(async () => {
      if (isLate) return
      setIsTaken(true)
      setWaiting((all) => all.filter((turn) => turn !== next))
      await attempt(async () => next.say())
      setIsTaken(false)
    })
    return () => {
      isLate = true
    }
  }, [next, isFree])

  return useCallback((delay, say) => {
    const turn = { delay, say }
    setWaiting((all) => [...all, turn])
    return () => setWaiting((all) => all.filter((other) => other !== turn))
  }, [])
}
