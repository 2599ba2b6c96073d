import { Image, StyleSheet, useWindowDimensions, View } from 'react-native'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { colors } from '../../../ui/theme'

interface ThumbnailProps {
  readonly url: string | null
  readonly width: number
  readonly isFaded: boolean
}

export function CouponThumbnail({ url, width, isFaded }: ThumbnailProps) {
  return (
    <View style={styles.thumbnail}>
      <NetworkImage
        url={url}
        width={width}
        height="100%"
        whenFailed={<Image source={defaultPicture} style={styles.defaultPicture} />}
      />
      {isFaded && <View style={[StyleSheet.absoluteFill, styles.white]} />}
    </View>
  )
}

const defaultPicture = require('../../../../assets/images/my-coupon-button.png')

export function useThumbnailWidth(): number {
  const { width } = useWindowDimensions()
  return Math.round(width * (width < 600 ? 0.3 : 0.2))
}

const styles = StyleSheet.create({
  thumbnail: { backgroundColor: colors.primarySoft },
  defaultPicture: { width: 64, height: 64 },
  white: { backgroundColor: colors.surface, opacity: 0.7 },
})
