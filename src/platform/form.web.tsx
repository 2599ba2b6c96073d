import type { ReactNode } from 'react'

/** Password managers look for a form of the browser. */
export function Form({ children }: { readonly children: ReactNode }) {
  return (
    <form noValidate onSubmit={(event) => event.preventDefault()} style={{ display: 'contents' }}>
      {children}
    </form>
  )
}
