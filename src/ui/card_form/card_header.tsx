import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { CardType } from '../../api/payments/omise_card_input'
import { Divider } from '../divider'
import { ColorFilterGrey } from '../pictures/color_filter_grey'
import { Text } from '../text'
import { space } from '../theme'

export function CardHeader({ cardType }: { readonly cardType: CardType | null }) {
  const { t } = useTranslation()
  return (
    <>
      <View style={styles.header}>
        <Image source={pictures.card} style={styles.card} />
        <Text kind="headline" isHeader style={styles.title}>
          {t('creditCardForm.title')}
        </Text>
        <View style={styles.logos}>
          {logos.map((brand) => (
            <ColorFilterGrey key={brand} isGrey={cardType !== null && cardType !== brand}>
              <Image source={pictures[brand]} alt={brandNames[brand]} style={styles.logo} />
            </ColorFilterGrey>
          ))}
        </View>
      </View>
      <Divider />
    </>
  )
}

const logos = ['visa', 'mastercard', 'jcb'] as const
const brandNames = { visa: 'Visa', mastercard: 'Mastercard', jcb: 'JCB' }
const pictures = {
  card: require('../../../assets/images/marketplace-credit-card.png'),
  visa: require('../../../assets/images/credit-card-visa-logo.png'),
  mastercard: require('../../../assets/images/credit-card-mastercard-logo.png'),
  jcb: require('../../../assets/images/credit-card-jcb-logo.png'),
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  title: { flex: 1 },
  card: { width: 28, height: 20 },
  logos: { flexDirection: 'row', gap: 2 },
  logo: { width: 33, height: 20 },
})
