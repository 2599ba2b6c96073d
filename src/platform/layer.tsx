import type { ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'
import { FullWindowOverlay } from 'react-native-screens'

export interface LayerProps {
  /** Something lies above: no finger and no screen reader gets in. */
  readonly isCovered: boolean
  /** Out of sight, but kept as it is. */
  readonly isHidden?: boolean
  /** The escape key of a keyboard, in the browser. */
  readonly onEscape?: () => void
  readonly children: ReactNode
}

/** The pages, or a dialog above them. */
export function Layer({ isCovered, isHidden, children }: LayerProps) {
  return (
    <View
      style={[StyleSheet.absoluteFill, isHidden && { display: 'none' }]}
      pointerEvents={isCovered ? 'none' : 'box-none'}
      accessibilityElementsHidden={isCovered}
      importantForAccessibility={isCovered ? 'no-hide-descendants' : 'auto'}
    >
      {children}
    </View>
  )
}

export interface AbovePagesProps {
  /** A screen reader stays in here. */
  readonly isModal: boolean
  readonly children: ReactNode
}

/** Lies above every page; on iOS also above those that slide up over the others. */
export function AbovePages({ isModal, children }: AbovePagesProps) {
  if (Platform.OS !== 'ios') return children
  return <FullWindowOverlay unstable_accessibilityContainerViewIsModal={isModal}>{children}</FullWindowOverlay>
}
