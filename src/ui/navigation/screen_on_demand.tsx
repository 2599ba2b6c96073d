import { memo, useCallback, useEffect, useState } from 'react'
import { logError } from '../../telemetry/error_log'
import { ErrorBoundary } from '../pages/error_boundary'
import { LoadFailedView, LoadingView } from '../pages/load_states'
import type { Page, Screen } from './navigation'

const loadedScreens = new Map<Page['load'], Screen<object>>()

/** Loads the code of a screen in advance, so that the screen opens without delay. */
export async function prepareScreen(load: Page['load']): Promise<void> {
  loadedScreens.set(load, await load())
}

export const ScreenOnDemand = memo(function ScreenOnDemand({ load, values }: Pick<Page, 'load' | 'values'>) {
  const [screen, setScreen] = useState(() => ({ component: loadedScreens.get(load) }))
  const [hasFailed, setHasFailed] = useState(false)

  const fetchScreen = useCallback(async () => {
    setHasFailed(false)
    try {
      await prepareScreen(load)
      setScreen({ component: loadedScreens.get(load) })
    } catch (error) {
      void logError(error)
      setHasFailed(true)
    }
  }, [load])

  useEffect(() => {
    if (!screen.component) void fetchScreen()
  }, [screen.component, fetchScreen])

  if (hasFailed) return <LoadFailedView onRetry={fetchScreen} />
  if (!screen.component) return <LoadingView />
  return (
    <ErrorBoundary>
      <screen.component {...values} />
    </ErrorBoundary>
  )
})
