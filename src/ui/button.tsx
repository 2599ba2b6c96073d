import type { ComponentProps, ReactElement } from 'react'
import { useTranslation } from 'react-i18next'
import { ActivityIndicator, type StyleProp, StyleSheet, type ViewStyle } from 'react-native'
import type appTexts from '../../assets/translations/en/app.json'
import { Icon } from './icon'
import { Tappable } from './tappable'
import { Text } from './text'
import { colors, radius, space } from './theme'

interface ButtonProps extends Pick<ComponentProps<typeof Tappable>, 'isSpending'> {
  readonly label: string
  readonly onPress: () => void
  readonly icon?: ComponentProps<typeof Icon>['name'] | ReactElement
  readonly kind?: keyof typeof looks
  readonly isDisabled?: boolean
  /**
   * What the user must still enter. The button then looks disabled, and screen readers announce what is missing. Taps
   * still call `onPress`, which should mark the missing fields.
   */
  readonly missing?: keyof typeof appTexts.missing | false
  readonly isBusy?: boolean
  readonly style?: StyleProp<ViewStyle>
  readonly testID?: string
}

export function Button({
  label,
  onPress,
  icon,
  kind = 'primary',
  isSpending,
  isDisabled,
  missing,
  isBusy,
  style,
  testID,
}: ButtonProps) {
  const { t } = useTranslation()
  const { background, text, border }: Look = isDisabled || missing ? paleLook(looks[kind]) : looks[kind]
  return (
    <Tappable
      role="button"
      aria-label={label}
      aria-busy={isBusy}
      disabled={isDisabled || isBusy}
      disabledHint={missing ? t(`missing.${missing}`) : undefined}
      isSpending={isSpending}
      onPress={onPress}
      testID={testID}
      style={[styles.button, { backgroundColor: background }, border && { borderWidth: 1, borderColor: border }, style]}
    >
      {isBusy ? (
        <ActivityIndicator color={colors[text]} aria-hidden />
      ) : (
        <Text kind="button" color={text} centered style={styles.label}>
          {label}
        </Text>
      )}
      {!isBusy && (typeof icon === 'string' ? <Icon name={icon} size={20} color={colors[text]} /> : icon)}
    </Tappable>
  )
}

interface Look {
  readonly background: string
  readonly text: keyof typeof colors
  readonly border?: string
}

const looks = {
  primary: { background: colors.primary, text: 'onPrimary' },
  accent: { background: colors.accent, text: 'onPrimary' },
  secondary: { background: 'transparent', text: 'primary' },
  outlined: { background: colors.surface, text: 'primary', border: colors.primary },
  accentOutlined: { background: colors.surface, text: 'accent', border: colors.accent },
  danger: { background: 'transparent', text: 'danger' },
} as const satisfies Record<string, Look>

const paleLook = ({ background, text, border }: Look): Look => ({
  background: text === 'onPrimary' ? colors.border : background,
  text: 'textSoft',
  border: border && colors.border,
})

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    gap: space.xs,
    minHeight: 48,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
    borderRadius: radius.m,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { flexShrink: 1 },
})
