import { StyleSheet } from 'react-native'

/** Hides a page without changing its size, so that it can reappear quickly. */
export const invisibleStyle = { ...StyleSheet.absoluteFill, opacity: 0, pointerEvents: 'none' } as const
