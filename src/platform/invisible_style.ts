import { StyleSheet } from 'react-native'

/** Hides a page that stays mounted. The page keeps its size, so showing it again needs no new layout. */
export const invisibleStyle = { ...StyleSheet.absoluteFill, opacity: 0, pointerEvents: 'none' } as const
