import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Text } from '../text'
import { DNALoading } from './dna_loading'
import { LottieAnimation } from './lottie_animation'
import { NetworkImage } from './network_image'

interface AppImageProps {
  readonly url: string | null | undefined
  readonly width: number
  readonly height: number
  /** Shown until the picture has loaded. */
  readonly fallback?: ReactNode
}

export function AppImageWidget({ url, fallback = null, ...size }: AppImageProps) {
  const { t } = useTranslation()
  if (!url) return fallback
  const views = fallback && { placeholder: fallback, whenFailed: fallback }
  if (url.endsWith('.json')) {
    const errorText = <Text>{t('error.error')}</Text>
    return <LottieAnimation key={url} source={url} {...size} whenFailed={errorText} {...views} />
  }
  if (url.endsWith('.lottie')) return <LottieAnimation key={url} source={url} {...size} {...views} />
  if (url.endsWith('.webp')) return <NetworkImage url={url} {...size} placeholder={<DNALoading />} {...views} />
  return <NetworkImage url={url} {...size} fit="contain" whenFailed={null} {...views} />
}
