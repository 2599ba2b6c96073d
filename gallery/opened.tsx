import { useEffect } from 'react'

/** Opens a dialog or a page as an example: `<Opened by={openDialog} />`. */
export function Opened({ by: open }: { readonly by: () => unknown }) {
  useEffect(() => void open(), [open])
  return null
}
