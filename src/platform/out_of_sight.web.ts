import { StyleSheet, type ViewStyle } from 'react-native'

// `visibility: 'hidden'` also prevents focus and touches.
export const outOfSight = { ...StyleSheet.absoluteFill, visibility: 'hidden' } as ViewStyle
