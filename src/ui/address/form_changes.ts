import { useRef } from 'react'

/** Autofill can change several fields before the next render. `latest` collects these changes. */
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
