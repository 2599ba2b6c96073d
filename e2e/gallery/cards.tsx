import { View } from 'react-native'
import { wait } from '../../src/core/wait'
import { CreditCardFormWidget } from '../../src/ui/card_form/credit_card_form_widget'
import { CreditCardWarningCard } from '../../src/ui/card_form/credit_card_warning_card'
import { space } from '../../src/ui/theme'

export const OneName = () => (
  <View style={{ padding: space.m, gap: space.m }}>
    <CreditCardWarningCard />
    <CreditCardFormWidget submitText="Pay ฿1,290" showSaveCard isSaveCard onSubmit={pay} />
  </View>
)

export const TwoNames = () => (
  <View style={{ padding: space.m }}>
    <CreditCardFormWidget submitText="Pay ฿1,290" isSeparateName onSubmit={pay} />
  </View>
)

/** Counts its calls for the journey that taps twice. */
async function pay(): Promise<void> {
  payments += 1
  document.title = `Payments: ${payments}`
  await wait(500)
}
let payments = 0
