import { useState } from 'react'
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native'
import { build } from '../../../session/build_settings'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { radius } from '../../../ui/theme'

interface CafePictureProps {
  /** Undefined while loading. Null shows the default picture. */
  readonly url: string | null | undefined
}

export function CafeBanner({ url }: CafePictureProps) {
  const { width } = useWindowDimensions()
  const [ratio, setRatio] = useState(2)
  return (
    <View style={styles.panel}>
      <NetworkImage
        url={url === null ? `${build().CDN_URL}/partners/korva-banner.svg` : (url ?? null)}
        width="100%"
        height={Math.min(width / ratio, MAX_HEIGHT)}
        fit="contain"
        onRatio={setRatio}
        whenFailed={null}
      />
    </View>
  )
}

export function CafeLogo({ url }: CafePictureProps) {
  const { height } = useWindowDimensions()
  const size = { height: Math.round(height * 0.06), width: 200 }
  if (url === undefined) return <View style={size} />
  const defaultLogo = (
    <Image source={require('../../../../assets/images/korva-cafe-logo.png')} style={size} resizeMode="contain" />
  )
  return url ? <NetworkImage url={url} {...size} fit="contain" whenFailed={defaultLogo} /> : defaultLogo
}

const MAX_HEIGHT = 240

const styles = StyleSheet.create({
  panel: {
    overflow: 'hidden',
    borderTopLeftRadius: radius.l,
    borderTopRightRadius: radius.l,
    backgroundColor: '#000000',
  },
})
