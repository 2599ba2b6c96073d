import { StyleSheet, View } from 'react-native'
import type { Account } from '../../../api/accounts/account'
import { push } from '../../../ui/navigation/navigation'
import { MyQRCodeButton } from '../../../ui/pages/app_bar_actions'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, space } from '../../../ui/theme'

export function KitCard({ profile }: { readonly profile: Account }) {
  const { kitCode, packageName, personalizedToken } = profile
  if (!kitCode) return null
  return (
    <View style={styles.card} testID="profilePage_kitCard">
      <View style={styles.kit}>
        <Text kind="headline" lines={1}>
          {packageName ?? ''}
        </Text>
        <Text kind="subheadline" color="textSoft">{`ID: ${kitCode}`}</Text>
      </View>
      {personalizedToken !== null && <MyQRCodeButton onPressed={() => void push('/my-qr-korva')} />}
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.m },
  kit: { flex: 1 },
})
