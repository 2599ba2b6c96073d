import {
  createContext,
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react'
import { StyleSheet, View } from 'react-native'
import { deepEqual } from '../../core/deep_equal'
import { Layer } from '../../platform/layer'
import type { Rectangle } from './placement'
import { Tour, type TourStep } from './tour'
import { TourOverlay } from './tour_overlay'

interface ShownStep {
  readonly key: string
  readonly step: TourStep
  readonly target: RefObject<View | null>
}

interface Host {
  readonly tour: Tour
  readonly show: (step: ShownStep | null) => void
}

const HostContext = createContext<Host | null>(null)

function useHost(): Host {
  const host = useContext(HostContext)
  if (!host) throw new Error('Please provide ShowCaseView context')
  return host
}

export const useShowCase = (): Tour => useHost().tour

interface ShowCaseWidgetProps {
  readonly onStart?: (index: number, key: string) => void
  /** Called when the user closes a step with its button. */
  readonly onComplete?: (index: number, key: string) => void
  readonly children: ReactNode
}

/** Adds a feature tour to a page. */
export function ShowCaseWidget({ onStart, onComplete, children }: ShowCaseWidgetProps) {
  const [shownStep, show] = useState<ShownStep | null>(null)
  const [host] = useState<Host>(() => ({ tour: new Tour(), show }))
  host.tour.listener = { onStart, onComplete }
  useEffect(() => () => host.tour.dismiss(), [host])

  const page = useRef<View>(null)
  const positions = usePositions(page, shownStep?.target)
  return (
    <View ref={page} style={styles.page} collapsable={false}>
      <HostContext value={host}>
        <Layer isInactive={positions !== null}>{children}</Layer>
      </HostContext>
      {shownStep && positions && (
        <TourOverlay tour={host.tour} stepKey={shownStep.key} step={shownStep.step} {...positions} />
      )}
    </View>
  )
}

interface ShowcaseProps extends TourStep {
  readonly stepKey: string
  readonly children: ReactNode
}

/** Marks a control that a tour explains. */
export function Showcase({ stepKey, children, ...step }: ShowcaseProps) {
  const { tour, show } = useHost()
  const target = useRef<View>(null)
  const isActive = useSyncExternalStore(tour.subscribe, () => tour.activeKey === stepKey)
  // Runs after every render, because the texts and callbacks of the step may have changed.
  useEffect(() => {
    if (!isActive) return
    show({ key: stepKey, step, target })
    return () => show(null)
  })
  return (
    <View ref={target} collapsable={false}>
      {children}
    </View>
  )
}

interface Positions {
  readonly target: Rectangle
  readonly page: Rectangle
}

/** Measures in every frame, because the page and the target can move. */
function usePositions(page: RefObject<View | null>, target: RefObject<View | null> | undefined): Positions | null {
  const [positions, setPositions] = useState<Positions | null>(null)
  useEffect(() => {
    if (!target) return
    let isStopped = false
    const measureFrames = async () => {
      while (!isStopped) {
        const [pageRectangle, targetRectangle] = await Promise.all([measure(page), measure(target)])
        if (isStopped) return
        const isVisible = pageRectangle && targetRectangle && targetRectangle.width > 0
        const measured = isVisible ? { page: pageRectangle, target: targetRectangle } : null
        setPositions((previous) => (deepEqual(previous, measured) ? previous : measured))
        await new Promise(requestAnimationFrame)
      }
    }
    void measureFrames()
    return () => {
      isStopped = true
      setPositions(null)
    }
  }, [page, target])
  return positions
}

function measure({ current }: RefObject<View | null>): Promise<Rectangle | null> {
  return new Promise((resolve) => {
    if (!current) resolve(null)
    current?.measureInWindow((x, y, width, height) => resolve({ x, y, width, height }))
  })
}

const styles = StyleSheet.create({ page: { flex: 1 } })
