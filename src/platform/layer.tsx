import type { ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'
import { FullWindowOverlay } from 'react-native-screens'

interface LayerProps {
  /** Something lies above: no finger and no screen reader gets in. */
  readonly isCovered: boolean
  /** The escape key of a keyboard, in the browser. */
  readonly onEscape?: () => void
  readonly children: ReactNode
}

/** The pages, or a dialog above them. */
export function Layer({ isCovered, children }: LayerProps) {
  return (
    <View
      style={StyleSheet.absoluteFill}
      pointerEvents={isCovered ? 'none' : 'box-none'}
      accessibilityElementsHidden={isCovered}
      importantForAccessibility={isCovered ? 'no-hide-descendants' : 'auto'}
    >
      {children}
    </View>
  )
}

/** Lies above every page; on iOS also above those that slide up over the others. */
export function AbovePages({ children }: { readonly children: ReactNode }) {
  return Platform.OS === 'ios' ? <FullWindowOverlay>{children}</FullWindowOverlay> : children
}
