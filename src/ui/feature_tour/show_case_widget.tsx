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

/** Starts and ends the tour of the page that this view is part of. */
export const useShowCase = (): Tour => useHost().tour

interface ShowCaseWidgetProps {
  /** Told of each step that begins. */
  readonly onStart?: (index: number, key: string) => void
  /** Told of each step that was left by its close button. */
  readonly onComplete?: (index: number, key: string) => void
  readonly children: ReactNode
}

/** Lies around a page whose controls a tour explains. While a step is on, only its target and its bubble answer. */
export function ShowCaseWidget({ onStart, onComplete, children }: ShowCaseWidgetProps) {
  const [shown, show] = useState<ShownStep | null>(null)
  const [host] = useState<Host>(() => ({ tour: new Tour(), show }))
  host.tour.listener = { onStart, onComplete }
  useEffect(() => () => host.tour.dismiss(), [host])

  const page = useRef<View>(null)
  const places = usePlaces(page, shown?.target)
  return (
    <View ref={page} style={styles.page} collapsable={false}>
      <HostContext value={host}>
        <Layer isCovered={places !== null}>{children}</Layer>
      </HostContext>
      {shown && places && <TourOverlay tour={host.tour} stepKey={shown.key} step={shown.step} {...places} />}
    </View>
  )
}

interface ShowcaseProps extends TourStep {
  readonly stepKey: string
  readonly children: ReactNode
}

/** A control that a tour can point at. */
export function Showcase({ stepKey, children, ...step }: ShowcaseProps) {
  const { tour, show } = useHost()
  const target = useRef<View>(null)
  const isActive = useSyncExternalStore(tour.subscribe, () => tour.activeKey === stepKey)
  // After each drawing: texts and callbacks may be new ones.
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

interface Places {
  readonly target: Rectangle
  readonly page: Rectangle
}

/** Where the target is, frame by frame: the page may scroll, turn, or still be loading. Null while it is nowhere. */
function usePlaces(page: RefObject<View | null>, target: RefObject<View | null> | undefined): Places | null {
  const [places, setPlaces] = useState<Places | null>(null)
  useEffect(() => {
    if (!target) return
    let isOver = false
    const follow = async () => {
      while (!isOver) {
        const [pagePlace, targetPlace] = await Promise.all([placeOf(page), placeOf(target)])
        if (isOver) return
        const isThere = pagePlace && targetPlace && targetPlace.width > 0
        const now = isThere ? { page: pagePlace, target: targetPlace } : null
        setPlaces((before) => (deepEqual(before, now) ? before : now))
        await new Promise(requestAnimationFrame)
      }
    }
    void follow()
    return () => {
      isOver = true
      setPlaces(null)
    }
  }, [page, target])
  return places
}

function placeOf({ current }: RefObject<View | null>): Promise<Rectangle | null> {
  return new Promise((resolve) => {
    if (!current) resolve(null)
    current?.measureInWindow((x, y, width, height) => resolve({ x, y, width, height }))
  })
}

const styles = StyleSheet.create({ page: { flex: 1 } })
