import { useTranslation } from 'react-i18next'
import { dialogInFront } from './dialogs/dialog_stack'
import { Icon } from './icon'
import { pop } from './navigation/navigation'
import { Tappable } from './tappable'
import { colors, radius, touchTarget } from './theme'

interface CloseButtonProps {
  readonly onPress?: () => void
  readonly iconSize?: number
  readonly size?: number
}

export function CloseButtonWidget({ onPress = closeDialogOrPage, iconSize = 20, size = 26 }: CloseButtonProps) {
  const { t } = useTranslation()
  return (
    <Tappable
      role="button"
      aria-label={t('dialog.closeButton')}
      onPress={onPress}
      hitSlop={Math.max(0, (touchTarget - size) / 2)}
      testID="close_button"
      style={{
        width: size,
        height: size,
        borderRadius: radius.round,
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: '#5B6766B3',
      }}
    >
      <Icon name="close" size={iconSize} color={colors.onPrimary} />
    </Tappable>
  )
}

function closeDialogOrPage(): void {
  const dialog = dialogInFront()
  if (dialog) dialog.close()
  else pop()
}
