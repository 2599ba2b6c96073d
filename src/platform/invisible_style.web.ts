import { StyleSheet, type ViewStyle } from 'react-native'

// Unlike `opacity: 0`, `visibility: 'hidden'` also prevents focus and touches.
export const invisibleStyle = { ...StyleSheet.absoluteFill, visibility: 'hidden' } as ViewStyle
