import { StyleSheet, type TextStyle } from 'react-native'
import { numberFormat } from '../core/number_format'
import { Text } from './text'
import { colors } from './theme'

export function CurrencyWidget({ amount, textStyle }: { readonly amount: number; readonly textStyle?: TextStyle }) {
  return <Text style={[styles.amount, textStyle]}>{`฿ ${numberFormat(Math.round(amount))}`}</Text>
}

const styles = StyleSheet.create({
  amount: { fontSize: 20, lineHeight: 26, fontWeight: '600', color: colors.accent },
})
