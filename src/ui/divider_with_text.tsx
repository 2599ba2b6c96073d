import { StyleSheet, View } from 'react-native'
import { Text } from './text'
import { colors, space } from './theme'

export function DividerWithText({ word }: { readonly word: string }) {
  return (
    <View style={styles.row}>
      <View style={styles.line} />
      <Text kind="subheadline" color="textSoft">
        {word}
      </Text>
      <View style={styles.line} />
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.m },
  line: { width: '33%', height: 1, backgroundColor: colors.border },
})
