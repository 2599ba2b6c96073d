import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { AuthenticationLogoutRequested, authenticationBloc } from '../../authentication/authentication_bloc'
import { userRepository } from '../../session/user_repository'
import { Button } from '../button'
import { showAppAlertDialog } from '../dialogs/alerts'
import { Text } from '../text'
import { space } from '../theme'

/** Stands in place of what did not load. Somebody whom the servers no longer let in learns it here, and is signed out. */
export function ServerNotResponseWidget({ onReload }: { readonly onReload?: () => void }) {
  const { t } = useTranslation()
  useEffect(() => {
    if (userRepository.isProfileBlacklist) void tellOfEnd(userRepository.profileBlacklistMessage)
    else if (userRepository.isTokenRefused) void tellOfEnd(t('error.sessionEnded'))
  })

  return (
    <View style={styles.panel} testID="load_failed">
      <Image source={require('../../../assets/images/server_error.png')} style={styles.picture} />
      <Text kind="title_2" color="primary" isHeader centred>
        {t('error.loadFailed')}
      </Text>
      <Text centred>{t('error.loadFailedDescription')}</Text>
      {onReload && (
        <Button label={t('app.tryAgain')} kind="outlined" onPress={onReload} style={styles.button} testID="reload" />
      )}
    </View>
  )
}

let isTold = false

async function tellOfEnd(message: string): Promise<void> {
  if (isTold) return // several panels can stand on one page
  isTold = true
  const answer = await showAppAlertDialog<'OK'>({
    title: message,
    buttons: [{ label: 'OK', answer: 'OK', kind: 'danger' }],
    isDismissible: 'byBackButton',
    testID: 'blocked_dialog',
  })
  isTold = false
  if (answer) authenticationBloc().add(new AuthenticationLogoutRequested())
}

const styles = StyleSheet.create({
  panel: { width: '100%', alignItems: 'center', gap: space.s, padding: 28, paddingVertical: space.xxl },
  picture: { width: 240, height: 200 },
  button: { minWidth: 175, marginTop: space.s },
})
