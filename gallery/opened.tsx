import { useEffect } from 'react'

/** An example in the gallery of what opens by a call, such as a dialog. */
export function Opened({ by: open }: { readonly by: () => unknown }) {
  useEffect(() => void open(), [open])
  return null
}
