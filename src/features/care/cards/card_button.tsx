import { LinearGradient } from 'expo-linear-gradient'
import { StyleSheet } from 'react-native'
import type { CareCardButton } from '../../../api/care/card'
import { readableTextColor } from '../../../ui/contrast'
import { leftToRight } from '../../../ui/gradient'
import { colorOnWhite } from '../../../ui/server_color'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space, touchTarget } from '../../../ui/theme'
import { FeatherIcon } from './feather_icon'

interface CardButtonProps {
  readonly button: CareCardButton
  readonly defaultColor: string
  readonly isSmall?: boolean
  readonly onPress: () => void
}

/** Button with colors from the server. Text with a low contrast gets another color. */
export function CardButton({ button, defaultColor, isSmall, onPress }: CardButtonProps) {
  const { text, backgroundColor, backgroundColors, textColor, borderColor, cornerRadius, disabled } = button
  const [first = colorOnWhite(backgroundColor, defaultColor), second = first, ...others] = backgroundColors.map(
    (color) => colorOnWhite(color, defaultColor),
  )
  const backgrounds = [first, second, ...others] as const
  const readableColor = readableTextColor(backgrounds, colorOnWhite(textColor, colors.onPrimary))
  return (
    <Tappable
      role="button"
      aria-label={text ?? ''}
      aria-disabled={disabled}
      disabled={disabled}
      isSpending={button.customAction === 'CareRenewSubscription' && button.navigationType !== 'openModal'}
      onPress={onPress}
      hitSlop={isSmall ? (touchTarget - SMALL) / 2 : 0}
      testID={`card_button_${button.position}`}
      style={disabled && styles.disabled}
    >
      <LinearGradient
        colors={backgrounds}
        {...leftToRight}
        style={[
          styles.button,
          isSmall && styles.small,
          { borderRadius: cornerRadius ?? radius.m },
          borderColor !== null && { borderWidth: 1, borderColor: colorOnWhite(borderColor, defaultColor) },
        ]}
      >
        {button.leadingIcon === 'FeatherIcons' && (
          <FeatherIcon
            codePoint={button.leadingIconData ?? 0}
            size={16}
            color={readableTextColor(backgrounds, colorOnWhite(button.leadingIconColor, readableColor))}
          />
        )}
        <Text kind={isSmall ? 'footnote' : 'button'} centered style={[styles.label, { color: readableColor }]}>
          {text}
        </Text>
      </LinearGradient>
    </Tappable>
  )
}

const SMALL = 32

const styles = StyleSheet.create({
  button: {
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
  },
  small: { minHeight: SMALL, gap: 6, paddingHorizontal: 12 },
  disabled: { opacity: 0.4 },
  label: { flexShrink: 1 },
})
