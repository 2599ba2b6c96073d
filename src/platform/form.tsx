import type { ReactNode } from 'react'

/** Shows only the fields. In browsers, they need a `<form>` element around them. See `form.web.tsx`. */
export const Form = ({ children }: { readonly children: ReactNode }) => children
