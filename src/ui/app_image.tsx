import { useState } from 'react'
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native'
import { SvgUri } from 'react-native-svg'
import { DNALoading } from './dna_loading'
import { LottieAnimation } from './lottie_animation'
import { NetworkImage } from './network_image'
import { Text } from './text'
import { colors } from './theme'

interface AppImageProps {
  readonly url: string
  readonly width: number
  readonly height: number
}

/** A picture or an animation that the server names; the end of its address tells which. */
export function AppImageWidget({ url, width, height }: AppImageProps) {
  const box = { width, height }
  if (url === '') return null
  if (url.endsWith('.json'))
    return <LottieAnimation source={url} {...box} whenFailed={<Text>Something went wrong</Text>} />
  if (url.endsWith('.lottie')) return <LottieAnimation source={url} {...box} />
  if (url.endsWith('.svg')) return <Drawing url={url} {...box} />
  if (url.endsWith('.webp')) return <NetworkImage url={url} {...box} placeholder={<DNALoading />} />
  return <Picture url={url} {...box} />
}

function Drawing({ url, width, height }: AppImageProps) {
  return (
    <SvgUri
      uri={url}
      width={width}
      height={height}
      fallback={<ActivityIndicator color={colors.primary} />}
      onError={() => {}}
    />
  )
}

function Picture({ url, width, height }: AppImageProps) {
  const [status, setStatus] = useState<'loading' | 'settled'>('loading')
  return (
    <View style={[styles.box, { width, height }]}>
      {status === 'loading' && <ActivityIndicator color={colors.primary} />}
      <Image
        source={{ uri: url }}
        resizeMode="contain"
        onLoadEnd={() => setStatus('settled')}
        style={StyleSheet.absoluteFill}
      />
    </View>
  )
}

const styles = StyleSheet.create({ box: { alignItems: 'center', justifyContent: 'center' } })
