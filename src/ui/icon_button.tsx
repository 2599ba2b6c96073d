import type { ReactNode } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { Icon } from './icon'
import { colors, radius, touchTarget } from './theme'

interface IconButtonProps {
  readonly icon: Parameters<typeof Icon>[0]['name']
  /** What a screen reader says. */
  readonly label: string
  readonly onPress?: () => void
  readonly color?: string
  /** Lies over the icon, such as a count. */
  readonly children?: ReactNode
  readonly testID?: string
}

export function IconButton({ icon, label, onPress, color, children, testID }: IconButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={!onPress}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.icon, pressed && styles.iconPressed]}
    >
      <Icon name={icon} color={color} />
      {children}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  icon: {
    width: touchTarget,
    height: touchTarget,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  iconPressed: { backgroundColor: colors.field },
})
