import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import { Icon } from '../icon'
import { push } from '../navigation/navigation'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, space, touchTarget } from '../theme'

export function ChangeLanguageButtonWidget() {
  const { t } = useTranslation()
  return (
    <Tappable role="button" onPress={() => push('/change-language')} style={styles.button}>
      <Icon name="globe" size={20} color={colors.textSoft} />
      <Text kind="subheadline" color="textSoft">
        {t('settingPage.menu.changeLanguage')}
      </Text>
    </Tappable>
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
