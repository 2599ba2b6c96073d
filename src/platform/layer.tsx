import type { ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'
import { FullWindowOverlay } from 'react-native-screens'

export interface LayerProps {
  /** Disables touches and screen readers in this layer, for example because a dialog is open above it. */
  readonly isInactive: boolean
  readonly isHidden?: boolean
  /** Called for the Escape key in a browser and for the escape gesture of VoiceOver on iOS. */
  readonly onEscape?: () => void
  readonly children: ReactNode
}

/**
 * Full-screen container for views that can cover each other. For example, all pages share one layer, and each dialog
 * has its own layer.
 */
export function Layer({ isInactive, isHidden, onEscape, children }: LayerProps) {
  return (
    <View
      style={[StyleSheet.absoluteFill, isHidden && { display: 'none' }]}
      pointerEvents={isInactive ? 'none' : 'box-none'}
      accessibilityElementsHidden={isInactive}
      importantForAccessibility={isInactive ? 'no-hide-descendants' : 'auto'}
      onAccessibilityEscape={onEscape}
      // By default, React Native may create no native view here. `onAccessibilityEscape` would then have no effect.
      collapsable={false}
    >
      {children}
    </View>
  )
}

export interface AbovePagesProps {
  /** Keeps screen readers inside this view. */
  readonly isModal: boolean
  readonly children: ReactNode
}

/** Shows its content above all pages. On iOS, some pages are modal screens, which only a separate window can cover. */
export function AbovePages({ isModal, children }: AbovePagesProps) {
  if (Platform.OS !== 'ios') return children
  return <FullWindowOverlay unstable_accessibilityContainerViewIsModal={isModal}>{children}</FullWindowOverlay>
}
