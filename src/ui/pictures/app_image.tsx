import i18next from 'i18next'
import type { ReactNode } from 'react'
import { Text } from '../text'
import { DNALoading } from './dna_loading'
import { LottieAnimation } from './lottie_animation'
import { NetworkImage } from './network_image'

interface AppImageProps {
  readonly url: string | null | undefined
  readonly width: number
  readonly height: number
  /** The app's own picture, for when the server names none or it can't be had. */
  readonly own?: ReactNode
}

/** A picture or an animation that the server names; the end of its address tells which. */
export function AppImageWidget({ url, own = null, ...size }: AppImageProps) {
  if (!url) return own
  const instead = own && { placeholder: own, whenFailed: own }
  if (url.endsWith('.json')) {
    const failed = <Text>{i18next.t('error.error')}</Text>
    return <LottieAnimation key={url} source={url} {...size} whenFailed={failed} {...instead} />
  }
  if (url.endsWith('.lottie')) return <LottieAnimation key={url} source={url} {...size} {...instead} />
  if (url.endsWith('.webp')) return <NetworkImage url={url} {...size} placeholder={<DNALoading />} {...instead} />
  return <NetworkImage url={url} {...size} fit="contain" whenFailed={null} {...instead} />
}
