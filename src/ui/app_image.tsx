import { DNALoading } from './dna_loading'
import { LottieAnimation } from './lottie_animation'
import { NetworkImage } from './network_image'
import { Text } from './text'

interface AppImageProps {
  readonly url: string
  readonly width: number
  readonly height: number
}

/** A picture or an animation that the server names; the end of its address tells which. */
export function AppImageWidget({ url, ...size }: AppImageProps) {
  if (url === '') return null
  if (url.endsWith('.json')) {
    return <LottieAnimation key={url} source={url} {...size} whenFailed={<Text>Something went wrong</Text>} />
  }
  if (url.endsWith('.lottie')) return <LottieAnimation key={url} source={url} {...size} />
  if (url.endsWith('.webp')) return <NetworkImage url={url} {...size} placeholder={<DNALoading />} />
  return <NetworkImage url={url} {...size} fit="contain" whenFailed={null} />
}
