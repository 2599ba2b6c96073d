import { Image, type ImageContentFit } from 'expo-image'
import { type ReactNode, useMemo, useRef, useState } from 'react'
import { ActivityIndicator, type DimensionValue, StyleSheet, View } from 'react-native'
import { Icon } from '../icon'
import { colors } from '../theme'

interface NetworkImageProps {
  /** If null, `whenFailed` is shown. */
  readonly url: string | null
  readonly width: DimensionValue
  readonly height: number | '100%'
  readonly borderRadius?: number
  readonly fit?: ImageContentFit
  /** Screen readers skip pictures without a label. */
  readonly label?: string
  readonly placeholder?: ReactNode
  readonly whenFailed?: ReactNode
  readonly onFailed?: () => void
  readonly onRatio?: (ratio: number) => void
  readonly testID?: string
}

export const NetworkImage = (properties: NetworkImageProps) => <ImageView key={properties.url} {...properties} />

export function prefetchPictures(urls: readonly string[]): void {
  void Image.prefetch([...urls], 'disk')
}

function ImageView({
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
  // Rendering `Image` is slow. `useMemo` avoids it if only `status` has changed.
  const image = useMemo(
    () => (
      <Image
        source={url}
        contentFit={fit}
        cachePolicy="disk"
        transition={150}
        loading="eager" // lazy loading starts too late, when the picture is already visible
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
    <View
      style={[styles.frame, height === '100%' ? styles.fullHeight : { height }, { width, borderRadius }]}
      testID={testID}
    >
      {status !== 'failed' && image}
      {status === 'loading' && placeholder}
      {status === 'failed' && whenFailed}
    </View>
  )
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  // On phones, `height: '100%'` in a parent without a height is the height of the whole page.
  fullHeight: { flexGrow: 1, flexShrink: 1 },
})
