import { StyleSheet, type ViewStyle } from 'react-native'

// `visibility: 'hidden'` prevents focus and touches. `opacity: 0` does not.
export const invisibleStyle = { ...StyleSheet.absoluteFill, visibility: 'hidden' } as ViewStyle
