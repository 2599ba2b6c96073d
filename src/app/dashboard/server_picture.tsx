import type { ReactNode } from 'react'
import { LottieAnimation } from '../../ui/lottie_animation'
import { NetworkImage } from '../../ui/network_image'

interface ServerPictureProps {
  readonly url: string | null | undefined
  readonly width: number
  readonly height: number
  /** The app's own picture, for when the server names none or it can't be had. */
  readonly own: ReactNode
}

/** A picture or an animation that the server can put in the place of the app's own. */
export function ServerPicture({ url, width, height, own }: ServerPictureProps) {
  if (!url) return own
  const picture = { width, height, placeholder: own, whenFailed: own }
  return /\.(json|lottie)$/.test(url) ? (
    <LottieAnimation source={url} {...picture} />
  ) : (
    <NetworkImage url={url} {...picture} />
  )
}
