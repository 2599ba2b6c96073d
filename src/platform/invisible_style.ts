import { StyleSheet } from 'react-native'

/** Style for a mounted but invisible page. The page keeps its size, so that it can appear without a new layout. */
export const invisibleStyle = { ...StyleSheet.absoluteFill, opacity: 0, pointerEvents: 'none' } as const
