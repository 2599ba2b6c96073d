import { useTranslation } from 'react-i18next'
import { Button } from '../../../ui/button'
import { SystemBackHandler } from '../../../ui/navigation/back_press'
import { openShop } from '../../../ui/navigation/go_home'
import { replaceAllAboveHome } from '../../../ui/navigation/navigation'
import { MessagePage } from '../../../ui/pages/message_page'
import { OutcomeAnimation } from '../../../ui/pictures/outcome_animation'
import { Text } from '../../../ui/text'

/** Shown after a failed payment. The cart still contains the products, so the customer can try again. */
export function MarketplacePaymentFailedPage() {
  const { t } = useTranslation()
  return (
    <MessagePage
      barTitle={t('marketplacePaymentFailedPage.title')}
      picture={<OutcomeAnimation outcome="failed" />}
      title={t('marketplacePaymentFailedPage.paymentFailed')}
      buttons={
        <Button
          label={t('marketplacePaymentFailedPage.tryAgainButton')}
          onPress={() => replaceAllAboveHome('/marketplace/checkout')}
        />
      }
    >
      <SystemBackHandler to={openShop} />
      <Text color="textSoft" centered>
        {t('marketplacePaymentFailedPage.description')}
      </Text>
    </MessagePage>
  )
}
