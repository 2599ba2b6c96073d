import type { ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'
import { FullWindowOverlay } from 'react-native-screens'

export interface LayerProps {
  /** Disables touches in this layer and hides it from screen readers, for example while a dialog is open above it. */
  readonly isInactive: boolean
  readonly isHidden?: boolean
  /** Called when the user presses the Escape key in a browser, or makes the escape gesture of VoiceOver on iOS. */
  readonly onEscape?: () => void
  readonly children: ReactNode
}

/**
 * A full-screen container. Layers can cover each other: for example, all pages are in one layer, and each dialog has
 * its own layer above it.
 */
export function Layer({ isInactive, isHidden, onEscape, children }: LayerProps) {
  return (
    <View
      style={[StyleSheet.absoluteFill, isHidden && { display: 'none' }]}
      pointerEvents={isInactive ? 'none' : 'box-none'}
      accessibilityElementsHidden={isInactive}
      importantForAccessibility={isInactive ? 'no-hide-descendants' : 'auto'}
      onAccessibilityEscape={onEscape}
      // Without this, React Native may omit the native view, and `onAccessibilityEscape` would have no effect.
      collapsable={false}
    >
      {children}
    </View>
  )
}

export interface AbovePagesProps {
  /** Prevents screen readers from leaving this view. */
  readonly isModal: boolean
  readonly children: ReactNode
}

/**
 * Shows its content above all pages. On iOS, this needs a separate window, because some pages are modal screens, which
 * cover all normal views.
 */
export function AbovePages({ isModal, children }: AbovePagesProps) {
  if (Platform.OS !== 'ios') return children
  return <FullWindowOverlay unstable_accessibilityContainerViewIsModal={isModal}>{children}</FullWindowOverlay>
}
