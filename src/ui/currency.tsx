import { StyleSheet, type TextStyle } from 'react-native'
import { bahtText } from './formats'
import { Text } from './text'
import { colors } from './theme'

/** Rounds to whole baht, because the price per month times the number of months can be a few satang off. */
export function CurrencyWidget({ amount, textStyle }: { readonly amount: number; readonly textStyle?: TextStyle }) {
  return <Text style={[styles.amount, textStyle]}>{bahtText(Math.round(amount))}</Text>
}

const styles = StyleSheet.create({
  amount: { fontSize: 20, lineHeight: 26, fontWeight: '600', color: colors.accent },
})
