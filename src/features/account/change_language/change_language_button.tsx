import { useTranslation } from 'react-i18next'
import { Pressable, StyleSheet } from 'react-native'
import { Icon } from '../../../ui/icon'
import { push } from '../../../ui/navigation/navigation'
import { Text } from '../../../ui/text'
import { colors, space, touchTarget } from '../../../ui/theme'

export function ChangeLanguageButtonWidget() {
  const { t } = useTranslation()
  return (
    <Pressable role="button" onPress={() => push('/change-language')} style={styles.button}>
      <Icon name="globe" size={20} color={colors.textSoft} />
      <Text kind="subheadline" color="textSoft">
        {t('changeLanguageButton')}
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
  },
})
