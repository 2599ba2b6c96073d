import { useEffect } from 'react'

/** Example of a dialog or a page. The given function opens it: `<Opened by={openDialog} />`. */
export function Opened({ by: open }: { readonly by: () => unknown }) {
  useEffect(() => void open(), [open])
  return null
}
