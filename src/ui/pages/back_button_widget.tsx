import { useTranslation } from 'react-i18next'
import { IconButton } from '../icon_button'

interface BackButtonProps {
  readonly onPress?: () => void
  readonly color?: string
}

export function BackButtonWidget({ onPress, color }: BackButtonProps) {
  const { t } = useTranslation()
  return <IconButton icon="back" label={t('app.back')} onPress={onPress} color={color} testID="back_button" />
}
