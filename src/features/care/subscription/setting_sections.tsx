import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { shippingAddressText } from '../../../api/care/shipping'
import { type CareSubscriptionMember, shippingAddressOf } from '../../../api/care/subscription'
import { fullNameOf } from '../../../core/text_format'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { push } from '../../../ui/navigation/navigation'
import { ListRow } from '../../../ui/row'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, space, touchTarget } from '../../../ui/theme'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import { showChangePaymentMethodModal } from './confirmations'
import { lastCardDigits } from './own_subscription'

interface SectionsProps {
  readonly careMember: CareSubscriptionMember | null
  readonly onEditAddress: () => Promise<void>
  readonly onCardPageClosed: () => void
}

export function SettingSections({ careMember, onEditAddress, onCardPageClosed }: SectionsProps) {
  const { t } = useTranslation()
  const isDisabled = careMember === null
  const isQrPayment = careMember?.paymentType === 'qrCode'
  const card = careMember && lastCardDigits(careMember)
  const cardText = card ? `${t('careSettingPage.creditCard')} ****${card}` : null
  const method = isQrPayment ? t('careSettingPage.qrCode') : cardText
  const changeCard = async () => {
    if (!(await showChangePaymentMethodModal(!isQrPayment && card !== null))) return
    const isSaved = await push('/care-setting-change-payment-method')
    onCardPageClosed()
    if (isSaved) await showAppAlertDialog({ content: t('alertDialog.updatedMessage') })
  }
  return (
    <View style={styles.card}>
      <Section
        title={t('careSettingPage.paymentMethod')}
        editLabel={careMember && !method ? t('careSettingPage.addButton') : undefined}
        isDisabled={isDisabled}
        onEdit={changeCard}
      >
        {careMember && (
          <Text kind="subheadline" color="textSoft">
            {method ?? t('careSettingPage.noCard')}
          </Text>
        )}
      </Section>
      <View style={styles.line} />
      <Section title={t('careSettingPage.shippingAddress')} isDisabled={isDisabled} onEdit={onEditAddress}>
        {careMember && <Address careMember={careMember} />}
      </Section>
      <View style={styles.line} />
      <ListRow
        label={t('careSettingPage.paymentActivity')}
        description={t('careSettingPage.paymentActivityDescription')}
        isDisabled={isDisabled}
        onPress={() => void push('/care_activity_page')}
        testID="payment_activity"
      />
      <View style={styles.line} />
      <ListRow
        label={t('careSubscriptionPage.careCycleHistory')}
        description={t('careSubscriptionPage.trackingHistory')}
        isDisabled={isDisabled}
        onPress={() => void push('/care-tracking')}
        testID="cycle_history"
      />
    </View>
  )
}

function Address({ careMember }: { readonly careMember: CareSubscriptionMember }) {
  const { firstName, lastName } = careMember.memberProfile ?? {}
  const address = shippingAddressText(shippingAddressOf(careMember)).trim()
  return (
    <>
      <Text kind="subheadline">{`${breakOnlyAtSpaces(fullNameOf(firstName, lastName))} ${careMember.phoneNumber ?? ''}`}</Text>
      {address !== '' && (
        <Text kind="subheadline" color="textSoft">
          {address}
        </Text>
      )}
    </>
  )
}

interface SectionProps {
  readonly title: string
  readonly editLabel?: string
  readonly isDisabled: boolean
  readonly onEdit: () => Promise<void>
  readonly children: ReactNode
}

function Section({ title, editLabel, isDisabled, onEdit, children }: SectionProps) {
  const { t } = useTranslation()
  const edit = editLabel ?? t('careSettingPage.editButton')
  return (
    <View style={styles.section}>
      <View style={styles.heading}>
        <Text kind="headline" isHeader style={styles.title}>
          {title}
        </Text>
        <Tappable
          role="button"
          aria-label={`${edit}: ${title}`}
          disabled={isDisabled}
          onPress={() => void onEdit()}
          style={[styles.edit, isDisabled && styles.disabled]}
        >
          <Text kind="button" color="primary">
            {edit}
          </Text>
        </Tappable>
      </View>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, paddingVertical: space.s },
  section: { paddingHorizontal: space.m, paddingBottom: space.s },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  title: { flex: 1 },
  edit: { minHeight: touchTarget, minWidth: touchTarget, alignItems: 'flex-end', justifyContent: 'center' },
  disabled: { opacity: 0.4 },
  line: { height: 1, marginHorizontal: space.m, marginVertical: space.xs, backgroundColor: colors.border },
})
