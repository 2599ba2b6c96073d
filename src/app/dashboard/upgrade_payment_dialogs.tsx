import Phone from 'lucide-react-native/icons/phone'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, ScrollView, StyleSheet, View } from 'react-native'
import { build } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { launchUrl } from '../../state/launch_url'
import { Button } from '../../ui/button'
import { showDialog } from '../../ui/dialogs/dialog_stack'
import { IconButton } from '../../ui/icon_button'
import { ProfileImage } from '../../ui/pictures/profile_image'
import { Tappable } from '../../ui/tappable'
import { Text } from '../../ui/text'
import { colorStyles, colors, radius, space, touchTarget } from '../../ui/theme'

export function showPaymentCompletedDialog(): Promise<void> {
  return showDialog<void>((close) => <PaymentCompleted close={close} />, { testID: 'payment_completed_dialog' })
}

export function showPaymentFailedDialog(): Promise<void> {
  return showDialog<void>((close) => <PaymentFailed close={close} />, { testID: 'payment_failed_dialog' })
}

interface PaymentDialogProps {
  readonly color: string
  readonly close: () => void
  readonly children: ReactNode
}

function PaymentCompleted({ close }: Pick<PaymentDialogProps, 'close'>) {
  const { t } = useTranslation()
  const { shortName, profileImage } = userRepository
  return (
    <PaymentDialog color={colorStyles.system_turquoise} close={close}>
      <Text kind="title_2" color="primary" isHeader centered>
        {t('upgradePackageCompleteDialog.title')}
      </Text>
      <View style={styles.scene}>
        <Image source={require('../../../assets/images/bg-success.png')} style={[styles.picture, styles.behind]} />
        <ProfileImage shortName={shortName} imageUrl={profileImage} size={112} fontSize={34} isPremium />
      </View>
      <Text color="primary" centered>
        {t('upgradePackageCompleteDialog.successful')}
      </Text>
      <Button label={t('upgradePackageCompleteDialog.start')} onPress={close} style={styles.button} />
    </PaymentDialog>
  )
}

function PaymentFailed({ close }: Pick<PaymentDialogProps, 'close'>) {
  const { t } = useTranslation()
  const { LINE_URL, SUPPORT_PHONE: phone } = build()
  return (
    <PaymentDialog color={colorStyles.system_red_2} close={close}>
      <Text kind="title_2" color="danger" isHeader centered>
        {t('upgradePackageFailedDialog.title')}
      </Text>
      <Text color="textSoft" centered>
        {t('upgradePackageFailedDialog.description')}
      </Text>
      <Image source={require('../../../assets/images/bg-failure.png')} style={styles.picture} />
      <Text color="textSoft" centered>
        {t('upgradePackageFailedDialog.contact')}
      </Text>
      <View style={styles.contacts}>
        <Contact label="LINE" url={LINE_URL}>
          <Image source={require('../../../assets/images/line-icon.png')} style={styles.line} />
        </Contact>
        {phone && (
          <Contact label={t('upgradePackageFailedDialog.call')} url={`tel:${phone}`}>
            <Phone size={26} color={colors.primary} fill={colors.primary} aria-hidden />
          </Contact>
        )}
      </View>
    </PaymentDialog>
  )
}

function PaymentDialog({ color, close, children }: PaymentDialogProps) {
  const { t } = useTranslation()
  return (
    <View style={[styles.dialog, { borderColor: color }]}>
      <View style={styles.close}>
        <IconButton icon="close" label={t('dialog.closeButton')} onPress={close} />
      </View>
      <ScrollView contentContainerStyle={styles.content}>{children}</ScrollView>
    </View>
  )
}

interface ContactProps {
  readonly label: string
  readonly url: string
  readonly children: ReactNode
}

function Contact({ label, url, children }: ContactProps) {
  return (
    <Tappable role="button" aria-label={label} onPress={() => launchUrl(url)} style={styles.contact}>
      {children}
    </Tappable>
  )
}

const styles = StyleSheet.create({
  dialog: { flexShrink: 1, borderWidth: 3, borderRadius: radius.l },
  content: { alignItems: 'center', gap: space.m, padding: space.l, paddingTop: touchTarget },
  close: { zIndex: 1, position: 'absolute', top: space.xs, right: space.xs },
  scene: { width: 240, height: 180, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 240, height: 180 },
  behind: { position: 'absolute' },
  button: { alignSelf: 'stretch' },
  contacts: { flexDirection: 'row', gap: space.l },
  contact: {
    width: 56,
    height: 56,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.field,
  },
  line: { width: 34, height: 34 },
})
