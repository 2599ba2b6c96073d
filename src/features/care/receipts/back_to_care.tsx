import { useTranslation } from 'react-i18next'
import { Button } from '../../../ui/button'
import { goBack } from '../../../ui/navigation/go_home'

export function BackToCare() {
  const { t } = useTranslation()
  return (
    <Button
      label={t('careSubscriptionSuccessPage.backToCare')}
      kind="outlined"
      onPress={goBack}
      testID="careSubscriptionSuccessPage.backToCare"
    />
  )
}
