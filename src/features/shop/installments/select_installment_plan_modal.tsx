import { useTranslation } from 'react-i18next'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { type Close, showSheet } from '../../../ui/dialogs/dialog_stack'
import { CurrencyFormat } from '../../../ui/formats'
import { ChoiceList, ChoiceRow } from '../../../ui/row'

interface Plans {
  /** Numbers of months, such as 3 and 6. */
  readonly offers: readonly (number | null)[]
  /** Total amount in baht. */
  readonly price: number
  readonly chosen: number | null
}

export function showSelectInstallmentPlanModal(plans: Plans): Promise<number | undefined> {
  return showSheet<number>((close) => <InstallmentPlans {...plans} close={close} />)
}

function InstallmentPlans({ offers, price, chosen, close }: Plans & { readonly close: Close<number> }) {
  const { t } = useTranslation()
  const monthlyAmount = (months: number) => CurrencyFormat.format(price / months, 'THB', { decimalDigits: 2 }).trim()
  return (
    <DialogContent title={t('paymentMethodPage.selectInstallmentPlan')}>
      <ChoiceList>
        {offers.map(
          (months) =>
            months !== null &&
            months > 0 && (
              <ChoiceRow
                key={months}
                label={`${t('paymentMethodPage.month', { count: months })} · ${t('paymentMethodPage.interest')}`}
                description={t('paymentMethodPage.installmentPerMonth', { amount: monthlyAmount(months) })}
                isChosen={months === chosen}
                onPress={() => close(months)}
              />
            ),
        )}
      </ChoiceList>
    </DialogContent>
  )
}
