import i18next from 'i18next'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { Button } from '../button'
import { push } from '../navigation/navigation'
import { Text, TextLink } from '../text'
import { space } from '../theme'
import { DialogContent, showAppAlertDialog } from './alerts'
import { type Close, showDialog, showSheet } from './dialog_stack'

export type Gender = 'male' | 'female' | 'none'

export function showGenderSelectDialog(): Promise<Gender | undefined> {
  return showDialog<Gender>((close) => <Genders close={close} />)
}

const genders: readonly Gender[] = ['male', 'female', 'none']

function Genders({ close }: { readonly close: Close<Gender> }) {
  const { t } = useTranslation()
  return (
    <DialogContent title={t('option.title')}>
      {genders.map((gender) => (
        <Button
          key={gender}
          label={t(`option.${gender}`)}
          kind="secondary"
          onPress={() => close(gender)}
          testID={`option_${gender}`}
        />
      ))}
    </DialogContent>
  )
}

export function showAcceptPrivacyDialog(): Promise<boolean | undefined> {
  return showDialog<boolean>((close) => <AcceptPrivacy close={close} />, { testID: 'accept_privacy_dialog' })
}

function AcceptPrivacy({ close }: { readonly close: Close<boolean> }) {
  const { t } = useTranslation()
  return (
    <DialogContent
      picture={<Image source={require('../../../assets/images/privacy-dialog-image.png')} style={styles.shield} />}
      title={t('acceptPrivacyDialog.title')}
      buttons={[
        { label: t('acceptPrivacyDialog.cancel'), onPress: () => close(false) },
        { label: t('acceptPrivacyDialog.accept'), onPress: () => close(true) },
      ]}
    >
      <Text centered>{t('acceptPrivacyDialog.subtitle')}</Text>
      <Text kind="subheadline" color="textSoft" centered>
        {t('acceptPrivacyDialog.textSpan.readMore')}
        <TextLink kind="subheadline" onPress={() => void push('/terms-of-service')}>
          {t('acceptPrivacyDialog.textSpan.theTerms')}
        </TextLink>
        {t('acceptPrivacyDialog.textSpan.and')}
        <TextLink kind="subheadline" onPress={() => void push('/privacy-policy')}>
          {t('acceptPrivacyDialog.textSpan.thePrivacy')}
        </TextLink>
        {t('acceptPrivacyDialog.textSpan.additional')}
      </Text>
    </DialogContent>
  )
}

export const showExitConfirmation = (): Promise<boolean | undefined> =>
  showAppAlertDialog({
    title: i18next.t('exitConfirmationDialog.title'),
    buttons: [
      { label: i18next.t('exitConfirmationDialog.cancel'), kind: 'primary', answer: false },
      { label: i18next.t('exitConfirmationDialog.confirm'), kind: 'secondary', answer: true },
    ],
    isDismissible: true,
  })

/** Asks whether the user wants to leave a payment in progress. */
export const showBackConfirmDialog = (title: string): Promise<boolean | undefined> =>
  showAppAlertDialog({
    title,
    buttons: [
      { label: i18next.t('backConfirm.confirmYes'), answer: true },
      { label: i18next.t('backConfirm.confirmNo'), answer: false },
    ],
    isDismissible: true,
  })

/** Asks before a payment if the price has gone up since the page was loaded. */
export async function confirmNewPrice(before: string, now: string, onConfirmed: () => unknown): Promise<void> {
  const t = i18next.t
  const isConfirmed = await showAppAlertDialog<boolean>({
    title: t('priceChanged.title'),
    content: t('priceChanged.description', { before, now }),
    buttons: [
      { label: t('priceChanged.notNow'), answer: false },
      { label: t('priceChanged.confirm', { now }), kind: 'accent', isSpending: true, answer: true },
    ],
    isDismissible: true,
    testID: 'price_changed',
  })
  if (isConfirmed) onConfirmed()
}

export function showNoInternetConnectionDialog(): Promise<void> {
  return showAppAlertDialog({
    picture: <Image source={require('../../../assets/images/offline.png')} style={styles.offline} />,
    title: i18next.t('noInternetDialog.title'),
    content: i18next.t('noInternetDialog.description'),
    buttons: [{ label: i18next.t('noInternetDialog.close') }],
    isDismissible: true,
    testID: 'no_internet_dialog',
  })
}

/** Tells the user that the email address already has an account. `onLogin` must call `close`. */
export function showAskExitingAccountModal(onLogin: (close: () => void) => void): Promise<void> {
  return showSheet<void>((close) => <ExistingAccount onLogin={() => onLogin(close)} close={close} />, {
    testID: 'existing_account_sheet',
  })
}

function ExistingAccount({ onLogin, close }: { readonly onLogin: () => void; readonly close: () => void }) {
  const { t } = useTranslation()
  return (
    <DialogContent
      picture={<Image source={require('../../../assets/images/already_have_account.png')} style={styles.account} />}
      title={t('askExistingAccountDialog.title')}
      buttons={[
        { label: t('askExistingAccountDialog.cancel'), onPress: close },
        { label: t('askExistingAccountDialog.login'), onPress: onLogin },
      ]}
    >
      <Text color="textSoft" centered>
        {t('askExistingAccountDialog.description')}
      </Text>
      <View style={styles.gap} />
    </DialogContent>
  )
}

const styles = StyleSheet.create({
  shield: { width: 100, height: 100 },
  offline: { width: 240, height: 160 },
  account: { width: 222, height: 183 },
  gap: { height: space.s },
})
