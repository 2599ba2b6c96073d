import type { ReactNode } from 'react'

/** Adds nothing to the fields. Only browsers need an element around them. See `form.web.tsx`. */
export const Form = ({ children }: { readonly children: ReactNode }) => children
