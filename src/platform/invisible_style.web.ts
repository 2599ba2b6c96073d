import { StyleSheet, type ViewStyle } from 'react-native'

// `visibility: 'hidden'` also prevents focus and touches.
export const invisibleStyle = { ...StyleSheet.absoluteFill, visibility: 'hidden' } as ViewStyle
