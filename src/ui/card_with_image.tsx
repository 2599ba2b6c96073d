import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { AppBoxDecoration, space } from './theme'

interface CardWithImageProps {
  readonly image?: ReactNode
  readonly footer?: ReactNode
  readonly testID?: string
  readonly children: ReactNode
}

export function CardWithImageWidget({ image, footer, testID, children }: CardWithImageProps) {
  return (
    <View style={styles.card} testID={testID}>
      <View style={styles.row}>
        {image && <View style={styles.image}>{image}</View>}
        <View style={styles.content}>{children}</View>
      </View>
      {footer}
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, padding: space.m },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: space.m },
  image: { width: 96, height: 96 },
  content: { flex: 1 },
})
