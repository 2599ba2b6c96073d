import { useEffect, useMemo, useRef, useSyncExternalStore } from 'react'
import type { Bloc } from '../core/bloc'
import { deepEqual } from '../core/deep_equal'

/** Creates the controller of a page, which ends with the page. Live reload makes a new one, from the new code. */
export function useBloc<Controller extends { close(): void }>(create: () => Controller): Controller {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a page keeps its controller
  const bloc = useMemo(create, [])
  useEffect(() => () => bloc.close(), [bloc])
  return bloc
}

/** Reads from the state of a controller; the view is drawn again only when what it reads changes. */
export function useBlocState<State extends object, Selected>(
  bloc: Bloc<State>,
  select: (state: State) => Selected,
): Selected {
  const latest = useRef<{ readonly value: Selected } | null>(null)
  return useSyncExternalStore(
    (onChange) => bloc.subscribe(onChange),
    () => {
      const value = select(bloc.state)
      if (!latest.current || !deepEqual(latest.current.value, value)) latest.current = { value }
      return latest.current.value
    },
  )
}

/** Reacts to every change of the state: to navigate, to show a dialog. Not driven by drawing. */
export function useBlocListener<State extends object>(
  bloc: Bloc<State>,
  listener: (before: State, now: State) => void,
): void {
  const latest = useRef(listener)
  latest.current = listener
  useEffect(() => bloc.subscribe((before, now) => latest.current(before, now)), [bloc])
}
