import { View } from 'react-native'
import { reasonOf } from '../../src/api/load_and_send'
import type { OmiseCardInput } from '../../src/api/payments/omise_card_input'
import { OmiseRepository } from '../../src/api/payments/omise_repository'
import { CreditCardFormWidget } from '../../src/ui/card_form/credit_card_form_widget'
import { CreditCardWarningCard } from '../../src/ui/card_form/credit_card_warning_card'
import { showErrorAlert } from '../../src/ui/dialogs/alerts'
import { showNotice } from '../../src/ui/dialogs/notice'
import { space } from '../../src/ui/theme'

export const OneName = () => (
  <View style={{ padding: space.m, gap: space.m }}>
    <CreditCardWarningCard />
    <CreditCardFormWidget submitText="Pay ฿ 1,290" isChargedOnce showSaveCard isSaveCard onSubmit={pay} />
  </View>
)

export const TwoNames = () => (
  <View style={{ padding: space.m }}>
    <CreditCardFormWidget submitText="Save card" isSeparateName onSubmit={pay} />
  </View>
)

/** Creates a payment token, but does not charge the card. */
async function pay(card: OmiseCardInput): Promise<void> {
  try {
    const { id } = await new OmiseRepository().createToken(card)
    showNotice(`Paid with ${id}`)
  } catch (error) {
    void showErrorAlert(reasonOf(error) || 'The card was refused.')
  }
}
