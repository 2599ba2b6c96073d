import { StyleSheet } from 'react-native'

/** Style for a page that is mounted but invisible. The page keeps its size, so showing it needs no new layout. */
export const invisibleStyle = { ...StyleSheet.absoluteFill, opacity: 0, pointerEvents: 'none' } as const
