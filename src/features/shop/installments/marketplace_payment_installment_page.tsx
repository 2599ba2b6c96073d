import Landmark from 'lucide-react-native/icons/landmark'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { labelFromLanguageCode } from '../../../api/localized_text'
import type { InstallmentBank } from '../../../api/shop/payment'
import { Button } from '../../../ui/button'
import { PaymentAgreement } from '../../../ui/card_form/payment_agreement'
import { FormPage, useFields } from '../../../ui/forms/form_page'
import { WithError } from '../../../ui/forms/text_field'
import { popWith, type Routes } from '../../../ui/navigation/navigation'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { ChoiceList, ChoiceRow } from '../../../ui/row'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { AppBoxDecoration, colors, radius, space } from '../../../ui/theme'
import type { MarketplacePaymentInstallmentPageResult } from '../route_arguments'
import { showSelectInstallmentPlanModal } from './select_installment_plan_modal'

export function MarketplacePaymentInstallmentPage({
  installmentOption,
  installmentPrice,
}: Routes['/marketplace/payment-method/installment']) {
  const { t } = useTranslation()
  const [plan, setPlan] = useState<MarketplacePaymentInstallmentPageResult | null>(null)
  const [isAccepted, setIsAccepted] = useState(false)
  const [isSubmitted, setIsSubmitted] = useState(false)
  const fields = useFields()

  async function choosePlan({ sourceType, installmentTermsLength }: InstallmentBank): Promise<void> {
    if (!sourceType) return
    const chosen = plan?.selectedSourceType === sourceType ? plan.selectedInstallmentTermsLength : null
    const months = await showSelectInstallmentPlanModal({
      offers: installmentTermsLength,
      price: installmentPrice,
      chosen,
    })
    if (months) setPlan({ selectedSourceType: sourceType, selectedInstallmentTermsLength: months })
  }

  const submit = () => {
    if (plan && isAccepted) return popWith('/marketplace/payment-method/installment', plan)
    setIsSubmitted(true)
    fields.scrollToFirstError()
  }

  return (
    <FormPage
      fields={fields}
      title={t('paymentMethodPage.installment')}
      bottom={
        <>
          <Text kind="footnote" color="textSoft">
            {t('paymentMethodPage.installmentInfo')}
          </Text>
          <PaymentAgreement
            isAccepted={isAccepted}
            onChange={setIsAccepted}
            error={isSubmitted && !isAccepted ? 'validation.consentRequired' : null}
          />
          <Button
            label={t('paymentMethodPage.continueButton')}
            missing={plan ? !isAccepted && 'consent' : 'plan'}
            onPress={submit}
          />
        </>
      }
    >
      <WithError error={isSubmitted && !plan ? 'validation.choiceRequired' : null}>
        <Text kind="headline" isHeader>
          {t('paymentMethodPage.chooseBank')}
        </Text>
      </WithError>
      <View style={styles.card}>
        <ChoiceList>
          {installmentOption.installmentBanks.map(
            (bank) =>
              bank.sourceType && (
                <InstallmentCard
                  key={bank.sourceType}
                  bank={bank}
                  months={plan?.selectedSourceType === bank.sourceType ? plan.selectedInstallmentTermsLength : null}
                  onPress={() => void choosePlan(bank)}
                />
              ),
          )}
        </ChoiceList>
      </View>
    </FormPage>
  )
}

interface InstallmentCardProps {
  readonly bank: InstallmentBank
  /** Number of monthly installments. Null if this bank is not selected. */
  readonly months: number | null
  readonly onPress: () => void
}

function InstallmentCard({ bank: { cardName, logo }, months, onPress }: InstallmentCardProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  return (
    <ChoiceRow
      label={labelFromLanguageCode(cardName, language)}
      description={
        months === null ? undefined : `${t('unit.month', { count: months })} · ${t('paymentMethodPage.interest')}`
      }
      picture={
        <NetworkImage
          url={logo}
          width={40}
          height={40}
          borderRadius={radius.s}
          whenFailed={<Landmark color={colors.primary} aria-hidden />}
        />
      }
      isChosen={months !== null}
      onPress={onPress}
    />
  )
}

const styles = StyleSheet.create({ card: { ...AppBoxDecoration.card, padding: space.s } })
