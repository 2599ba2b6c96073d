import type { ReactNode } from 'react'

/** Fields that belong together, for those who fill them in by themselves. */
export const Form = ({ children }: { readonly children: ReactNode }) => children
