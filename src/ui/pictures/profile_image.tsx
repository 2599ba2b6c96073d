import { Image, StyleSheet, View } from 'react-native'
import { AppConfig } from '../../session/build_settings'
import { Icon } from '../icon'
import { Text } from '../text'
import { colorStyles, colors, fontSizes } from '../theme'
import { NetworkImage } from './network_image'

interface ProfileImageProps {
  /** The initials, for those without a picture. */
  readonly shortName?: string | null
  readonly imageUrl?: string | null
  readonly size: number
  readonly fontSize?: number
  /** How much smaller the picture is inside the golden frame. */
  readonly premiumInset?: number
  readonly isPremium?: boolean | null
}

/** The picture of a person, or the initials. Premium members of the DNA app wear a golden frame. */
export function ProfileImage({
  shortName,
  imageUrl,
  size,
  fontSize = fontSizes.body,
  premiumInset = size * 0.15,
  isPremium,
}: ProfileImageProps) {
  const hasFrame = isPremium === true && !AppConfig.isCare
  const inner = hasFrame ? size - premiumInset : size
  const round = { width: inner, height: inner, borderRadius: inner / 2 }
  if (!imageUrl && !shortName) {
    return (
      <View style={[styles.circle, styles.nobody, round]}>
        <Icon name="person" size={inner * 0.6} color={colorStyles.system_turquoise} />
      </View>
    )
  }
  const picture = imageUrl ? (
    <NetworkImage url={imageUrl} width={inner} height={inner} borderRadius={inner / 2} />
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

/** A round profile picture; without an address, an empty box of the same size. */
export function profileImageWidget(imageUrl: string | null, size: number) {
  return imageUrl ? (
    <NetworkImage url={imageUrl} width={size} height={size} borderRadius={50} />
  ) : (
    <View style={{ width: size, height: size }} />
  )
}

const styles = StyleSheet.create({
  circle: { alignItems: 'center', justifyContent: 'center' },
  nobody: { backgroundColor: '#F7F7F7' },
  initials: { backgroundColor: colors.primary },
  frame: { position: 'absolute' },
})
