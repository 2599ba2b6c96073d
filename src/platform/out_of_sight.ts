import { StyleSheet } from 'react-native'

/** For a page that is kept, or made early, behind another one. It has its size, so that it is there at once. */
export const outOfSight = { ...StyleSheet.absoluteFill, opacity: 0, pointerEvents: 'none' } as const
