import { Children, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { space } from '../theme'

export function SideBySide({ children }: { readonly children: ReactNode }) {
  return (
    <View style={styles.line}>
      {Children.map(children, (field) => field && <View style={styles.field}>{field}</View>)}
    </View>
  )
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: space.m },
  field: { flex: 1 },
})
