import type { ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

export function ColorFilterGrey({ isGrey, children }: { readonly isGrey: boolean; readonly children: ReactNode }) {
  if (!isGrey) return children
  if (Platform.OS !== 'ios') return <View style={{ filter: 'grayscale(1)' }}>{children}</View>
  // React Native has no grayscale filter for iOS. This blend mode has the same effect.
  return (
    <View style={{ isolation: 'isolate' }}>
      {children}
      <View style={[StyleSheet.absoluteFill, { backgroundColor: '#808080', mixBlendMode: 'saturation' }]} />
    </View>
  )
}
