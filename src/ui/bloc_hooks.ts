import { useCallback, useEffect, useInsertionEffect, useMemo, useRef, useSyncExternalStore } from 'react'
import type { Bloc } from '../core/bloc'
import { deepEqual } from '../core/deep_equal'
import { sharedPrefs } from '../session/shared_prefs'
import { userRepository } from '../session/user_repository'

/** Creates the bloc of a page, and closes it when the page is removed. */
export function useBloc<Controller extends { close(): void }>(create: () => Controller): Controller {
  // Don't use `useState`. After a Fast Refresh during development, it would return a closed bloc.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a page keeps its bloc
  const bloc = useMemo(create, [])
  // `useEffect` would also close the bloc when the page is hidden.
  useInsertionEffect(() => () => bloc.close(), [bloc])
  return bloc
}

/** Returns the selected part of the state. The view re-renders only when this part changes. */
export function useBlocState<State extends object, Selected>(
  bloc: Bloc<State>,
  select: (state: State) => Selected,
): Selected {
  const subscribe = useCallback((onChange: () => void) => bloc.subscribe(onChange), [bloc])
  return useSelected(subscribe, () => select(bloc.state))
}

/** Returns data of the current user: `useSession((user) => user.firstName)`. */
export function useSession<Selected>(
  select: (user: typeof userRepository) => Selected,
  // Forbids `useSession((user) => user)`, which would never re-render the view.
  ..._: Selected extends typeof userRepository ? [never] : []
): Selected {
  return useSelected(userRepository.onChange, () => select(userRepository))
}

export function usePreferences(): typeof sharedPrefs.values {
  return useSyncExternalStore(sharedPrefs.onChange, () => sharedPrefs.values)
}

export function useBlocListener<State extends object>(
  bloc: Bloc<State>,
  listener: (before: State, now: State) => void,
): void {
  const latest = useRef(listener)
  latest.current = listener
  useEffect(() => bloc.subscribe((before, now) => latest.current(before, now)), [bloc])
}

/** Returns the same object until its content changes. This avoids needless re-renders. */
function useSelected<Selected>(subscribe: (onChange: () => void) => () => void, read: () => Selected): Selected {
  const cache = useRef<{ readonly returned: Selected; lastRead: Selected } | null>(null)
  return useSyncExternalStore(subscribe, () => {
    const value = read()
    if (!cache.current || !deepEqual(cache.current.lastRead, value)) {
      cache.current = { returned: value, lastRead: value }
    }
    // Makes the next comparison fast if `read` returns the same object again.
    cache.current.lastRead = value
    return cache.current.returned
  })
}
