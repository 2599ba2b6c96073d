import { StyleSheet, type ViewStyle } from 'react-native'

// Neither the keyboard nor a finger gets in.
export const outOfSight = { ...StyleSheet.absoluteFill, visibility: 'hidden' } as ViewStyle
