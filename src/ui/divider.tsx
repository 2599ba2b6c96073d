import { StyleSheet, View } from 'react-native'
import { colors } from './theme'

export const Divider = () => <View style={styles.line} />

const styles = StyleSheet.create({ line: { height: 1, backgroundColor: colors.border } })
