import type { ReactNode } from 'react'

/** Puts the fields into a `<form>` element. Otherwise, password managers would not fill them in. */
export function Form({ children }: { readonly children: ReactNode }) {
  return (
    <form noValidate onSubmit={(event) => event.preventDefault()} style={{ display: 'contents' }}>
      {children}
    </form>
  )
}
