import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { colors } from '../../../ui/theme'
import { scanWindow } from './scan_window'

export function ScanFrame() {
  const { width, height } = useWindowDimensions()
  const window = {
    left: scanWindow.left * width,
    top: scanWindow.top * height,
    width: scanWindow.width * width,
    height: scanWindow.height * height,
  }
  const shadeArea = {
    left: window.left - SHADE,
    top: window.top - SHADE,
    width: window.width + 2 * SHADE,
    height: window.height + 2 * SHADE,
  }
  return (
    <View style={styles.overlay} aria-hidden>
      <View style={[styles.shade, shadeArea]} />
      <View style={[styles.window, window]} testID="scan_window" />
    </View>
  )
}

const CORNER = 20
/** Width of the dimmed area around the scan window. Large enough for all screens. */
const SHADE = 1600

const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  shade: { position: 'absolute', borderWidth: SHADE, borderRadius: SHADE + CORNER, borderColor: '#0F1F1D99' },
  window: { position: 'absolute', borderWidth: 2, borderRadius: CORNER, borderColor: colors.onPrimary },
})
