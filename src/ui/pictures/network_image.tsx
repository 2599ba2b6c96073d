import { Image, type ImageContentFit } from 'expo-image'
import { type ReactNode, useMemo, useRef, useState } from 'react'
import { ActivityIndicator, type DimensionValue, StyleSheet, View } from 'react-native'
import { Icon } from '../icon'
import { colors } from '../theme'

interface NetworkImageProps {
  /** Null where there is none: it counts as failed. */
  readonly url: string | null
  readonly width: DimensionValue
  readonly height: DimensionValue
  readonly borderRadius?: number
  readonly fit?: ImageContentFit
  /** For pictures that say something; the others are passed over by screen readers. */
  readonly label?: string
  /** While it loads, in place of the turning ring. */
  readonly placeholder?: ReactNode
  /** In place of a picture that can't be had. */
  readonly whenFailed?: ReactNode
  readonly onFailed?: () => void
  /** Width divided by height, as soon as the picture tells. */
  readonly onRatio?: (ratio: number) => void
  readonly testID?: string
}

/** A picture from the network, kept on the phone once it was loaded. */
export const NetworkImage = (properties: NetworkImageProps) => <OneImage key={properties.url} {...properties} />

/** Pictures that will soon be wanted are there at once then. */
export function fetchPictures(urls: readonly string[]): void {
  void Image.prefetch([...urls], 'disk')
}

function OneImage({
  url,
  width,
  height,
  borderRadius = 0,
  fit = 'cover',
  label,
  placeholder = <ActivityIndicator color={colors.primary} aria-hidden />,
  whenFailed = <Icon name="noPicture" color={colors.textSoft} />,
  onFailed,
  onRatio,
  testID,
}: NetworkImageProps) {
  const [status, setStatus] = useState<'loading' | 'shown' | 'failed'>(url ? 'loading' : 'failed')
  const latest = useRef({ onRatio, onFailed })
  latest.current = { onRatio, onFailed }
  // It measures itself each time it is drawn, and need not be when it has loaded.
  const image = useMemo(
    () => (
      <Image
        source={url}
        contentFit={fit}
        cachePolicy="disk"
        transition={150}
        loading="eager" // browsers would wait until it is in sight, and then be late
        accessible={Boolean(label)}
        accessibilityLabel={label ?? ''}
        onLoad={({ source }) => {
          setStatus('shown')
          latest.current.onRatio?.(source.width / source.height)
        }}
        onError={() => {
          setStatus('failed')
          latest.current.onFailed?.()
        }}
        style={StyleSheet.absoluteFill}
      />
    ),
    [url, fit, label],
  )
  return (
    <View style={[styles.frame, { width, height, borderRadius }]} testID={testID}>
      {status !== 'failed' && image}
      {status === 'loading' && placeholder}
      {status === 'failed' && whenFailed}
    </View>
  )
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden', alignItems: 'center', justifyContent: 'center' } })
