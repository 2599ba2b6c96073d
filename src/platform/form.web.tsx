import type { ReactNode } from 'react'

/** Password managers only fill in fields inside a `<form>` element. */
export function Form({ children }: { readonly children: ReactNode }) {
  return (
    <form noValidate onSubmit={(event) => event.preventDefault()} style={{ display: 'contents' }}>
      {children}
    </form>
  )
}
