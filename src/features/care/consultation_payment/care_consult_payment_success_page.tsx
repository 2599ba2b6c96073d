import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet } from 'react-native'
import { fromLanguageCode } from '../../../api/localized_text'
import { inBaht } from '../../../core/money'
import { build } from '../../../session/build_settings'
import { launchUrl } from '../../../state/launch_url'
import { useSession } from '../../../ui/bloc_hooks'
import { Divider } from '../../../ui/divider'
import { bahtText, dateText } from '../../../ui/formats'
import { GradientText } from '../../../ui/gradient'
import { BulletList } from '../../../ui/lists'
import { goBack, goHome } from '../../../ui/navigation/go_home'
import { push, type Routes } from '../../../ui/navigation/navigation'
import { getPackageTextColors } from '../../../ui/packages/package_styles'
import { ReceiptLink, ReceiptPage } from '../../../ui/receipt'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { colors, radius, space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'

export function CareConsultPaymentSuccessPage({
  shouldShowTakeQuizButton,
  consultPackageChargeData: charge,
  consultPackageData: offer,
}: Routes['/care-consult-payment-success']) {
  const { t } = useTranslation()
  const language = useLanguage()
  const payer = useSession((user) => user.fullname)
  const [time] = useState(() => ({ moment: Date.now(), clock: 'device' }) as const)
  const total = inBaht(charge.total ?? offer.price ?? 0)
  const reference = charge.referenceId ?? charge.id?.toString()
  return (
    <ReceiptPage
      amount={bahtText(total)}
      title={t('careConsultPaymentSuccessPage.title')}
      titleTestID="careSubscriptionSuccessPage.title"
      time={dateText(time, 'dd MMM yyyy, HH:mm')}
      buttons={
        <>
          <ChatButton />
          {shouldShowTakeQuizButton && (
            <ReceiptLink
              label={t('careConsultPaymentSuccessPage.continueToQuizButton')}
              onPress={() => push('/care/quiz')}
            />
          )}
          <ReceiptLink label={t('careConsultPaymentSuccessPage.backToCareButton')} onPress={goBack} />
        </>
      }
      home={goHome}
    >
      {reference && <ValueRow label={t('careConsultPaymentSuccessPage.referenceId')} value={reference} />}
      <ValueRow label={t('careConsultPaymentSuccessPage.paidBy')} value={payer} />
      <ValueRow
        label={t('careConsultPaymentSuccessPage.description')}
        value={
          <GradientText kind="button" gradient={getPackageTextColors('standard')}>
            {t('careConsultPaymentSuccessPage.consultation')}
          </GradientText>
        }
      />
      <Divider />
      <ValueRow label={t('careConsultPaymentSuccessPage.totalPayment')} isTotal value={bahtText(total)} />
      <Divider />
      <BulletList items={fromLanguageCode(offer.description, language).split('\n')} textStyle={styles.bullet} hasDots />
    </ReceiptPage>
  )
}

/** Opens a LINE chat, in which the customer arranges the consultation. */
function ChatButton() {
  const { t } = useTranslation()
  return (
    <Tappable
      role="link"
      onPress={() => launchUrl(build().LINE_URL)}
      style={styles.chat}
      testID="careConsultPaymentSuccessPage.lineButton"
    >
      <Image source={require('../../../../assets/images/line-icon.png')} style={styles.icon} />
      <Text kind="button" style={styles.chatText}>
        {t('careConsultPaymentSuccessPage.lineButton')}
      </Text>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  bullet: { fontSize: 15, lineHeight: 22, color: colors.textSoft },
  chat: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    borderRadius: radius.m,
    backgroundColor: colors.surface,
  },
  chatText: { color: '#007A22' },
  icon: { width: 24, height: 24 },
})
