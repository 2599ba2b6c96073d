import { useTranslation } from 'react-i18next'
import { Image, StyleSheet } from 'react-native'
import { DialogContent } from '../../ui/dialogs/alerts'
import { showDialog } from '../../ui/dialogs/dialog_stack'
import { Text } from '../../ui/text'

/** Resolves to true if the user wants to sign in. */
export function showEmailExistDialog(): Promise<true | undefined> {
  return showDialog<true>((close) => <EmailExists onSignIn={() => close(true)} />, { testID: 'email_exists_dialog' })
}

function EmailExists({ onSignIn }: { readonly onSignIn: () => void }) {
  const { t } = useTranslation()
  return (
    <DialogContent
      picture={<Image source={require('../../../assets/images/women-image.png')} style={styles.picture} />}
      title={t('registerPage.emailExistingDialog.title')}
      buttons={[{ label: t('registerPage.emailExistingDialog.signInButton'), onPress: onSignIn }]}
    >
      <Text centered>{t('registerPage.emailExistingDialog.message')}</Text>
      <Text centered color="textSoft">
        {t('registerPage.emailExistingDialog.label')}
      </Text>
    </DialogContent>
  )
}

const styles = StyleSheet.create({
  picture: { width: 120, height: 120 },
})
