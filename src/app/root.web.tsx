import { lazy, Suspense } from 'react'
import { App } from './app'

const Gallery = lazy(() => import('../../gallery/gallery'))

/**
 * Shows the app, or the gallery of all shared views if the path is "/gallery". The gallery can be part of the web
 * build, because this build is only for development.
 */
export function Root() {
  if (!location.pathname.startsWith('/gallery')) return <App />
  return (
    <Suspense>
      <Gallery />
    </Suspense>
  )
}
