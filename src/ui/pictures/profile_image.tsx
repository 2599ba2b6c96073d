import { Image, StyleSheet, View } from 'react-native'
import { AppConfig } from '../../session/build_settings'
import { Icon } from '../icon'
import { Text } from '../text'
import { colorStyles, colors, fontSizes } from '../theme'
import { NetworkImage } from './network_image'

interface ProfileImageProps {
  /** Initials, shown if there is no picture. */
  readonly shortName?: string | null
  readonly imageUrl?: string | null
  readonly size: number
  readonly fontSize?: number
  /** Space for the golden frame around the picture. */
  readonly premiumInset?: number
  readonly isPremium?: boolean | null
}

export function ProfileImage({
  shortName,
  imageUrl,
  size,
  fontSize = fontSizes.body,
  premiumInset = size * 0.15,
  isPremium,
}: ProfileImageProps) {
  const hasFrame = isPremium === true && !AppConfig.isCare
  const pictureSize = hasFrame ? size - premiumInset : size
  const round = { width: pictureSize, height: pictureSize, borderRadius: pictureSize / 2 }
  if (!imageUrl && !shortName) {
    return (
      <View style={[styles.circle, styles.noPicture, round]}>
        <Icon name="person" size={pictureSize * 0.6} color={colorStyles.system_turquoise} />
      </View>
    )
  }
  const picture = imageUrl ? (
    <NetworkImage url={imageUrl} width={pictureSize} height={pictureSize} borderRadius={pictureSize / 2} />
  ) : (
    <View style={[styles.circle, styles.initials, round]}>
      <Text color="onPrimary" lines={1} style={{ fontSize, lineHeight: fontSize * 1.5 }}>
        {shortName}
      </Text>
    </View>
  )
  if (!hasFrame) return picture
  return (
    <View style={[styles.circle, { width: size, height: size }]}>
      {picture}
      <Image
        source={require('../../../assets/images/premium-profile-cover.png')}
        alt="Premium profile cover"
        style={[styles.frame, { width: size, height: size }]}
        testID="profileImage_premiumCover"
      />
    </View>
  )
}

export function profileImageWidget(imageUrl: string | null, size: number) {
  return imageUrl ? (
    <NetworkImage url={imageUrl} width={size} height={size} borderRadius={50} />
  ) : (
    <View style={{ width: size, height: size }} />
  )
}

const styles = StyleSheet.create({
  circle: { alignItems: 'center', justifyContent: 'center' },
  noPicture: { backgroundColor: '#F7F7F7' },
  initials: { backgroundColor: colors.primary },
  frame: { position: 'absolute' },
})
