import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { Text } from './text'
import { colors, radius } from './theme'

interface BadgeProps {
  readonly text: string
  readonly letters?: string
  readonly ground?: string
  readonly style?: StyleProp<ViewStyle>
}

export const Badge = ({ text, letters = colors.primary, ground = colors.primarySoft, style }: BadgeProps) => (
  <View style={[styles.ground, { backgroundColor: ground }, style]}>
    <Text kind="caption_bold" centred style={{ color: letters }}>
      {text}
    </Text>
  </View>
)

const styles = StyleSheet.create({
  ground: { alignItems: 'center', paddingHorizontal: 12, paddingVertical: 3, borderRadius: radius.round },
})
