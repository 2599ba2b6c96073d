import { StyleSheet, View } from 'react-native'

/** The drag handle at the top of a sheet. */
export function DialogBarWidget() {
  return <View style={styles.bar} />
}

const styles = StyleSheet.create({
  bar: { width: 134, maxWidth: '30%', height: 5, borderRadius: 3, backgroundColor: '#00000026' },
})
