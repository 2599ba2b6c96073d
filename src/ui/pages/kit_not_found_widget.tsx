import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { userRepository } from '../../session/user_repository'
import { useSession } from '../bloc_hooks'
import { Button } from '../button'
import { push } from '../navigation/navigation'
import { Text } from '../text'
import { AppBoxDecoration, column, space } from '../theme'
import { breakOnlyAtSpaces } from '../whole_words'

export function KitNotFoundWidget() {
  const { t } = useTranslation()
  const firstName = useSession((user) => user.firstName)
  const name = firstName && firstName !== 'Guest' ? firstName : t('greeting.nameOfGuest')
  return (
    <View style={styles.card} testID="kit_not_found">
      <Image source={require('../../../assets/images/bg-dna.png')} resizeMode="cover" style={styles.ground} />
      <Text kind="title_3" isHeader centered lines={1}>
        {breakOnlyAtSpaces(t('kitNotFoundPage.title', { name }))}
      </Text>
      <Image source={require('../../../assets/images/register-kit.png')} style={styles.picture} />
      <Text color="textSoft" centered>
        {t('kitNotFoundPage.greetingMsg')}
      </Text>
      <Button
        label={t('kitNotFoundPage.registerKitBtn')}
        onPress={() =>
          void push('/register-kit', { profileId: userRepository.profileId, isMainKit: true, isCancelToReport: true })
        }
        style={styles.button}
        testID="loginPage_submitButton"
      />
    </View>
  )
}

const styles = StyleSheet.create({
  card: {
    ...AppBoxDecoration.card,
    ...column,
    alignItems: 'center',
    gap: space.m,
    padding: space.l,
  },
  ground: { ...StyleSheet.absoluteFill, width: 'auto', height: 'auto', borderRadius: 16 },
  picture: { width: 220, height: 160 },
  button: { alignSelf: 'stretch' },
})
