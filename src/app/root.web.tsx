import { lazy, Suspense } from 'react'
import { App } from './app'

const Gallery = lazy(() => import('../../gallery/gallery'))

/** The web build is only for development, so it can contain the gallery. */
export function Root() {
  if (!location.pathname.startsWith('/gallery')) return <App />
  return (
    <Suspense>
      <Gallery />
    </Suspense>
  )
}
