import type { ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'
import { FullWindowOverlay } from 'react-native-screens'

export interface LayerProps {
  /** Disables touches and screen readers in this layer, for example below a dialog. */
  readonly isInactive: boolean
  readonly isHidden?: boolean
  /** Called for the Escape key in browsers, and for the escape gesture of VoiceOver on iOS. */
  readonly onEscape?: () => void
  readonly children: ReactNode
}

/** A full-screen container, for example for all pages or for one dialog. */
export function Layer({ isInactive, isHidden, onEscape, children }: LayerProps) {
  return (
    <View
      style={[StyleSheet.absoluteFill, isHidden && { display: 'none' }]}
      pointerEvents={isInactive ? 'none' : 'box-none'}
      accessibilityElementsHidden={isInactive}
      importantForAccessibility={isInactive ? 'no-hide-descendants' : 'auto'}
      onAccessibilityEscape={onEscape}
      // Without `collapsable={false}`, `onAccessibilityEscape` may have no effect.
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

/** On iOS, some pages are modal screens. Only a separate window can cover them. */
export function AbovePages({ isModal, children }: AbovePagesProps) {
  if (Platform.OS !== 'ios') return children
  return <FullWindowOverlay unstable_accessibilityContainerViewIsModal={isModal}>{children}</FullWindowOverlay>
}
