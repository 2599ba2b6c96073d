import { StyleSheet, View } from 'react-native'
import { space } from '../../../ui/theme'
import { WaitingBar } from '../../../ui/waiting_bar'

export function ShopSkeleton() {
  return (
    <View style={styles.page} aria-hidden testID="shop_skeleton">
      <WaitingBar width="100%" height={190} />
      {[0, 1].map((line) => (
        <View key={line} style={styles.line}>
          <WaitingBar width="48.5%" height={280} />
          <WaitingBar width="48.5%" height={280} />
        </View>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  page: { gap: space.l, padding: space.m, overflow: 'hidden' },
  line: { flexDirection: 'row', justifyContent: 'space-between' },
})
