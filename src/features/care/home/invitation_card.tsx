import { useTranslation } from 'react-i18next'
import { Image, type ImageSourcePropType } from 'react-native'
import { Button } from '../../../ui/button'
import { CardWithImageWidget } from '../../../ui/card_with_image'
import { Text } from '../../../ui/text'

const invitations = {
  takeQuizCard: { picture: require('../../../../assets/images/consult-success.png'), button: 'accent' },
  preConsultCard: { picture: require('../../../../assets/images/consult-your-doctor.png'), button: 'primary' },
  updateShippingCard: {
    picture: require('../../../../assets/images/update-shipping-address.png'),
    button: 'primary',
  },
} as const satisfies Record<string, { picture: ImageSourcePropType; button: string }>

interface InvitationCardProps {
  readonly to: keyof typeof invitations
  readonly onPressed: () => void
}

export function InvitationCard({ to, onPressed }: InvitationCardProps) {
  const { t } = useTranslation()
  const { picture, button } = invitations[to]
  return (
    <CardWithImageWidget image={<Image source={picture} style={{ width: 96, height: 96 }} />} testID={to}>
      <Text kind="headline" isHeader>
        {t(`careComponent.${to}.title`)}
      </Text>
      <Text kind="subheadline" color="textSoft">
        {t(`careComponent.${to}.description`)}
      </Text>
      <Button label={t(`careComponent.${to}.button`)} kind={button} onPress={onPressed} style={{ marginTop: 12 }} />
    </CardWithImageWidget>
  )
}
