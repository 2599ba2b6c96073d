import { useEffect } from 'react'

/** For examples that a function opens, such as dialogs and pages: `<Opened by={openDialog} />`. */
export function Opened({ by: open }: { readonly by: () => unknown }) {
  useEffect(() => void open(), [open])
  return null
}
