import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { space, touchTarget } from '../theme'
import { type CountryWarning, showChangeOtherCountryModal } from './change_other_country_modal'

interface ShippingWithinCountryLabelProps {
  readonly countryName: string
  readonly warning: CountryWarning
  /** If omitted, the button is disabled. */
  readonly onEdit?: () => void
}

export function ShippingWithinCountryLabel({ countryName, warning, onEdit }: ShippingWithinCountryLabelProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.line}>
      <Text kind="footnote" color="textSoft" style={styles.text}>
        {t('shippingForm.shippingWithInCountry', { country: countryName })}
      </Text>
      <Tappable
        role="button"
        aria-label={t('shippingForm.edit')}
        disabled={!onEdit}
        onPress={onEdit && (() => showChangeOtherCountryModal(onEdit, warning))}
        style={styles.edit}
        testID="change_country"
      >
        <Text kind="footnote" color="primary" style={styles.link}>
          {t('shippingForm.edit')}
        </Text>
      </Tappable>
    </View>
  )
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', marginVertical: -space.s },
  text: { flexShrink: 1 },
  edit: { minHeight: touchTarget, justifyContent: 'center', paddingHorizontal: space.s },
  link: { fontWeight: '600' },
})
