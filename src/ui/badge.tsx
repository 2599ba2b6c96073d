import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { Text } from './text'
import { colors, radius } from './theme'

interface BadgeProps {
  readonly text: string
  readonly textColor?: string
  readonly backgroundColor?: string
  readonly style?: StyleProp<ViewStyle>
}

export const Badge = ({
  text,
  textColor = colors.primary,
  backgroundColor = colors.primarySoft,
  style,
}: BadgeProps) => (
  <View style={[styles.badge, { backgroundColor }, style]}>
    <Text kind="caption_bold" centered style={{ color: textColor }}>
      {text}
    </Text>
  </View>
)

const styles = StyleSheet.create({
  badge: { alignItems: 'center', paddingHorizontal: 12, paddingVertical: 3, borderRadius: radius.round },
})
