import type { ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

/** Shows what it holds, without colour when `isGrey`. */
export function ColorFilterGrey({ isGrey, children }: { readonly isGrey: boolean; readonly children: ReactNode }) {
  if (!isGrey) return children
  if (Platform.OS !== 'ios') return <View style={{ filter: 'grayscale(1)' }}>{children}</View>
  // iOS knows no such filter for views, but it can blend.
  return (
    <View style={{ isolation: 'isolate' }}>
      {children}
      <View style={[StyleSheet.absoluteFill, { backgroundColor: '#808080', mixBlendMode: 'saturation' }]} />
    </View>
  )
}
