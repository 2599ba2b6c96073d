import { useTranslation } from 'react-i18next'
import { Button } from '../../../ui/button'
import { SystemBack } from '../../../ui/navigation/back_press'
import { openShop } from '../../../ui/navigation/go_home'
import { replaceAll } from '../../../ui/navigation/navigation'
import { MessagePage } from '../../../ui/pages/message_page'
import { OutcomeSign } from '../../../ui/pictures/outcome_sign'
import { Text } from '../../../ui/text'

/** Shown after a failed payment. The cart still contains the products, so the customer can try again. */
export function MarketplacePaymentFailedPage() {
  const { t } = useTranslation()
  return (
    <MessagePage
      barTitle={t('marketplacePaymentFailedPage.title')}
      picture={<OutcomeSign outcome="failed" />}
      title={t('marketplacePaymentFailedPage.paymentFailed')}
      buttons={
        <Button
          label={t('marketplacePaymentFailedPage.tryAgainButton')}
          onPress={() => replaceAll('/marketplace/checkout')}
        />
      }
    >
      <SystemBack to={openShop} />
      <Text color="textSoft" centred>
        {t('marketplacePaymentFailedPage.description')}
      </Text>
    </MessagePage>
  )
}
