import { LinearGradient } from 'expo-linear-gradient'
import { StyleSheet } from 'react-native'
import type { CareCardButton } from '../../../api/care/card'
import { lettersOn } from '../../../ui/contrast'
import { across } from '../../../ui/gradient'
import { colourOnWhite } from '../../../ui/server_colour'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space, touchTarget } from '../../../ui/theme'
import { FeatherIcon } from './feather_icon'

interface CardButtonProps {
  readonly button: CareCardButton
  /** Default background color. */
  readonly ground: string
  readonly isSmall?: boolean
  readonly onPress: () => void
}

/** Button with colors from the server. The text color is replaced if its contrast is too low. */
export function CardButton({ button, ground, isSmall, onPress }: CardButtonProps) {
  const { text, backgroundColor, backgroundColors, textColor, borderColor, cornerRadius, disabled } = button
  const [first = colourOnWhite(backgroundColor, ground), second = first, ...others] = backgroundColors.map((colour) =>
    colourOnWhite(colour, ground),
  )
  const grounds = [first, second, ...others] as const
  const letters = lettersOn(grounds, colourOnWhite(textColor, colors.onPrimary))
  return (
    <Tappable
      role="button"
      aria-label={text ?? ''}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      hitSlop={isSmall ? (touchTarget - SMALL) / 2 : 0}
      testID={`card_button_${button.position}`}
      style={disabled && styles.disabled}
    >
      <LinearGradient
        colors={grounds}
        {...across}
        style={[
          styles.button,
          isSmall && styles.small,
          { borderRadius: cornerRadius ?? radius.m },
          borderColor !== null && { borderWidth: 1, borderColor: colourOnWhite(borderColor, ground) },
        ]}
      >
        {button.leadingIcon === 'FeatherIcons' && (
          <FeatherIcon
            codePoint={button.leadingIconData ?? 0}
            size={16}
            color={lettersOn(grounds, colourOnWhite(button.leadingIconColor, letters))}
          />
        )}
        <Text kind={isSmall ? 'footnote' : 'button'} centred style={[styles.label, { color: letters }]}>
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
