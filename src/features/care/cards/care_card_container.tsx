import { useTranslation } from 'react-i18next'
import type { CareCardButton, CareCardData, CareCardOf } from '../../../api/care/card'
import { PageTapped } from '../../../state/dashboard_bloc'
import { useDashboard, useTabController } from '../../../ui/dashboard_context'
import { push } from '../../../ui/navigation/navigation'
import { CareCardClosed, careController } from '../home/care_bloc'
import { SubscriptionCardView } from '../home/subscription_card'
import { pressCardButton } from './card_actions'
import { CareCardWidget } from './care_card_widget'
import { CycleFooter } from './cycle_footer'
import { ProgressSteps } from './progress_steps'
import { VitaminContent } from './vitamin_content'

export function CareCardContainer({ cards }: { readonly cards: readonly CareCardData[] }) {
  // biome-ignore lint/suspicious/noArrayIndexKey: two cards can have the same id
  return cards.map((card, index) => <Card key={index} card={card} />)
}

function Card({ card }: { readonly card: CareCardData }) {
  const care = useTabController(careController)
  const dashboard = useDashboard()
  const actions = {
    onPress: (button: CareCardButton) => pressCardButton(card, button, { care, dashboard }),
    onClose: () => care.add(new CareCardClosed({ id: card.id })),
  }
  switch (card.kind) {
    case 'normal':
      return <CareCardWidget card={card} {...actions} />
    case 'follow-up':
      return <CareCardWidget card={{ ...card, footer: null }} {...actions} />
    case 'consult-now':
    case 'payment':
      return <CareCardWidget card={{ ...card, hasCloseButton: false }} {...actions} />
    case 'progress':
      return (
        <CareCardWidget card={{ ...card, ...hiddenParts }} {...actions}>
          <ProgressSteps progress={card.progress} />
        </CareCardWidget>
      )
    case 'care-progress':
      return (
        <CareCardWidget card={{ ...card, ...hiddenParts, description: null }} {...actions}>
          <ProgressSteps progress={card.progress} />
          <CycleFooter {...card} />
        </CareCardWidget>
      )
    case 'vitamin':
      return (
        <CareCardWidget
          card={{ ...card, ...hiddenParts, description: null }}
          hasNews={card.data?.canEditStartCycle === true}
          {...actions}
        >
          <VitaminContent {...card} />
        </CareCardWidget>
      )
    case 'care-subscription':
      return <SubscriptionCard {...card} />
  }
}

const hiddenParts = { imageUrl: null, label: null, footer: null, hasCloseButton: false }

function SubscriptionCard({ title, wording, data }: CareCardOf<'care-subscription'>) {
  const { t } = useTranslation()
  const dashboard = useDashboard()
  const { carePackage = null, nextBillingDate, isExpired } = data ?? {}
  return (
    <SubscriptionCardView
      title={title ?? ''}
      carePackage={carePackage}
      detail={
        nextBillingDate
          ? {
              label: wording.get('nextBilling') ?? '',
              value: isExpired ? t('careSubscriptionPage.expired') : nextBillingDate,
            }
          : undefined
      }
      onCardTap={() => void push('/care-tracking')}
      onPackageTap={() => dashboard.add(new PageTapped({ tab: 'subscription' }))}
    />
  )
}
