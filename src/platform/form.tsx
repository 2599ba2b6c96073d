import type { ReactNode } from 'react'

/** Only browsers need a `<form>` element. See `form.web.tsx`. */
export const Form = ({ children }: { readonly children: ReactNode }) => children
