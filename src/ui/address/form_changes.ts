import { useRef } from 'react'

/**
 * Returns a function that changes some fields and passes the whole form to `onChanged`. `latest` also contains changes
 * that are not rendered yet, because autofill can change several fields before the next render.
 */
export function useFormChanges<Form extends object>(form: Form, onChanged: (form: Form) => void) {
  const latest = useRef(form)
  latest.current = form
  return (getChanges: (form: Form) => Partial<Form> | null): void => {
    const changes = getChanges(latest.current)
    if (!changes) return
    latest.current = { ...latest.current, ...changes }
    onChanged(latest.current)
  }
}
