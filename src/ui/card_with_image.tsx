import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { AppBoxDecoration, space } from './theme'

export function CardWithImageWidget({ image, children }: { readonly image: ReactNode; readonly children: ReactNode }) {
  return (
    <View style={styles.card}>
      <View style={styles.image}>{image}</View>
      <View style={styles.content}>{children}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, flexDirection: 'row', alignItems: 'flex-start', gap: space.m, padding: space.m },
  image: { width: 120, height: 120 },
  content: { flex: 1 },
})
