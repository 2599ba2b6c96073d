import type { ReactNode } from 'react'

/** Without a `<form>` element, password managers don't fill in the fields. */
export function Form({ children }: { readonly children: ReactNode }) {
  return (
    <form noValidate onSubmit={(event) => event.preventDefault()} style={{ display: 'contents' }}>
      {children}
    </form>
  )
}
