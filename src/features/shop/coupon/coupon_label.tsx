import { StyleSheet, View } from 'react-native'
import type { CouponDetail } from '../../../api/shop/coupon'
import { darkenUntilReadable } from '../../../ui/contrast'
import { colorOnWhite } from '../../../ui/server_color'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'

interface LabelProps {
  readonly label: CouponDetail['label']
}

export function CouponLabel({ label }: LabelProps) {
  if (label?.text == null) return null
  const color = darkenUntilReadable(colors.surface, colorOf(label))
  return (
    <View style={[styles.framed, { borderColor: color }]}>
      <Text kind="badge" lines={1} style={{ color }}>
        {label.text}
      </Text>
    </View>
  )
}

/** Label with a colored background. */
export function NewCouponLabel({ label }: LabelProps) {
  if (label?.text == null) return null
  const color = colorOf(label)
  const backgroundColor = colorOnWhite(Number(`0x29${color.slice(1)}`), colors.surface)
  return (
    <View style={[styles.pill, { backgroundColor }]}>
      <Text kind="caption_2" lines={1} style={{ color: darkenUntilReadable(backgroundColor, color) }}>
        {label.text}
      </Text>
    </View>
  )
}

/** Converts a color from the server, such as "29BCB2", to "#29BCB2". Returns orange if the color is invalid. */
const colorOf = ({ color }: { readonly color: string | null }): string =>
  color && /^[\da-f]{6}$/i.test(color) ? `#${color}` : '#F6851F'

const styles = StyleSheet.create({
  framed: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    marginTop: 2,
    paddingHorizontal: 6,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.s / 2,
  },
  pill: { alignSelf: 'flex-start', maxWidth: '100%', paddingHorizontal: space.s, borderRadius: radius.round },
})
