import { useRef } from 'react'

/**
 * Hands on the whole form after each change of a part. Two can change before the view is drawn anew, when the phone fills
 * them in.
 */
export function useFormChanges<Form extends object>(form: Form, onChanged: (form: Form) => void) {
  const latest = useRef(form)
  latest.current = form
  return (changesOf: (now: Form) => Partial<Form> | null): void => {
    const changes = changesOf(latest.current)
    if (!changes) return
    latest.current = { ...latest.current, ...changes }
    onChanged(latest.current)
  }
}
