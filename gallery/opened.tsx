import { useEffect } from 'react'

/** An example that calls a function to open a dialog or a page: `<Opened by={openDialog} />`. */
export function Opened({ by: open }: { readonly by: () => unknown }) {
  useEffect(() => void open(), [open])
  return null
}
