import { useTranslation } from 'react-i18next'
import { Button } from '../../ui/button'
import { push } from '../../ui/navigation/navigation'

export function RedeemCareActivationCodeButton() {
  const { t } = useTranslation()
  return (
    <Button
      kind="outlined"
      label={t('redeemActivationCodePage.redeemCodeButton')}
      onPress={() => push('/care/redeem-activation-code')}
      testID="redeemActivationCodePage.redeemCodeButton"
    />
  )
}
