import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { Icon } from './icon'
import { Tappable } from './tappable'
import { radius, touchTarget } from './theme'

interface IconButtonProps {
  readonly icon: Parameters<typeof Icon>[0]['name']
  readonly label: string
  readonly onPress?: () => void
  readonly color?: string
  /** Shown on top of the icon, such as a badge. */
  readonly children?: ReactNode
  readonly testID?: string
}

export function IconButton({ icon, label, onPress, color, children, testID }: IconButtonProps) {
  return (
    <Tappable
      role="button"
      aria-label={label}
      disabled={!onPress}
      onPress={onPress}
      testID={testID}
      style={[styles.icon, !onPress && styles.disabled]}
    >
      <Icon name={icon} color={color} />
      {children}
    </Tappable>
  )
}

const styles = StyleSheet.create({
  disabled: { opacity: 0.3 },
  icon: {
    width: touchTarget,
    height: touchTarget,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
})
