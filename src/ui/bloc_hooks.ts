import { useCallback, useEffect, useInsertionEffect, useMemo, useRef, useSyncExternalStore } from 'react'
import type { Bloc } from '../core/bloc'
import { deepEqual } from '../core/deep_equal'
import { sharedPrefs } from '../session/shared_prefs'
import { userRepository } from '../session/user_repository'

/** Creates the controller of a page, which ends with the page. Live reload makes a new one, from the new code. */
export function useBloc<Controller extends { close(): void }>(create: () => Controller): Controller {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a page keeps its controller
  const bloc = useMemo(create, [])
  // Other effects also end when a page is only hidden, and comes back.
  useInsertionEffect(() => () => bloc.close(), [bloc])
  return bloc
}

/** Reads from the state of a controller; the view is drawn again only when what it reads changes. */
export function useBlocState<State extends object, Selected>(
  bloc: Bloc<State>,
  select: (state: State) => Selected,
): Selected {
  const subscribe = useCallback((onChange: () => void) => bloc.subscribe(onChange), [bloc])
  return useSelected(subscribe, () => select(bloc.state))
}

/** The same for who uses the app: `useSession((user) => user.firstName)`. A change shows wherever it is read so. */
export function useSession<Selected>(
  select: (user: typeof userRepository) => Selected,
  // The user as a whole is always the same object.
  ..._: Selected extends typeof userRepository ? [never] : []
): Selected {
  return useSelected(userRepository.onChange, () => select(userRepository))
}

/** The same for what is kept on this phone, such as the server's words about Care. */
export function usePreferences(): typeof sharedPrefs.values {
  return useSyncExternalStore(sharedPrefs.onChange, () => sharedPrefs.values)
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

function useSelected<Selected>(subscribe: (onChange: () => void) => () => void, read: () => Selected): Selected {
  const latest = useRef<{ readonly shown: Selected; read: Selected } | null>(null)
  return useSyncExternalStore(subscribe, () => {
    const value = read()
    if (!latest.current || !deepEqual(latest.current.read, value)) latest.current = { shown: value, read: value }
    // What was found equal need not be compared again: lists can be long.
    latest.current.read = value
    return latest.current.shown
  })
}
