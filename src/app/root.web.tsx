import { lazy, Suspense } from 'react'
import { App } from './app'

const Gallery = lazy(() => import('../../gallery/gallery'))

/** The web build, which no customer gets, also holds the gallery of shared views. */
export function Root() {
  if (!location.pathname.startsWith('/gallery')) return <App />
  return (
    <Suspense>
      <Gallery />
    </Suspense>
  )
}
