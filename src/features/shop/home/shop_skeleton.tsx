import { StyleSheet, View } from 'react-native'
import { TextPlaceholder } from '../../../ui/text_placeholder'
import { space } from '../../../ui/theme'

export function ShopSkeleton() {
  return (
    <View style={styles.page} aria-hidden testID="shop_skeleton">
      <TextPlaceholder width="100%" height={190} />
      {[0, 1].map((line) => (
        <View key={line} style={styles.line}>
          <TextPlaceholder width="48.5%" height={280} />
          <TextPlaceholder width="48.5%" height={280} />
        </View>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  page: { gap: space.l, padding: space.m, overflow: 'hidden' },
  line: { flexDirection: 'row', justifyContent: 'space-between' },
})
