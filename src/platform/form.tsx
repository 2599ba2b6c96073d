import type { ReactNode } from 'react'

/** Only browsers need an element around the fields of a form. See `form.web.tsx`. */
export const Form = ({ children }: { readonly children: ReactNode }) => children
