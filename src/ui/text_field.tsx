import { type ReactNode, useId, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Pressable, StyleSheet, TextInput, type TextInputProps, View } from 'react-native'
import { fontFamily } from '../platform/fonts'
import { useNextField } from './form_page'
import { Icon } from './icon'
import { IconButton } from './icon_button'
import type { ValidationError } from './inputs/input'
import { Text } from './text'
import { currentLanguage } from './texts'
import { colors, fontSizes, radius, space } from './theme'

interface FieldProps {
  readonly label: string
  readonly value: string
  /** What is wrong, shown below the field. */
  readonly error?: ValidationError | null
  readonly hint?: string
  readonly isDisabled?: boolean
  readonly testID?: string
}

export interface TextFieldProps extends FieldProps {
  readonly onChange: (text: string) => void
  /** Chooses the keyboard, and tells the phone what it can fill in. */
  readonly kind?: keyof typeof kinds
  /** Corrects what was typed or pasted; the text before it can be kept. */
  readonly filter?: (text: string, before: string) => string
  /** For the last field of a form: what the keyboard's done key does. */
  readonly onSubmit?: () => void
  /** Given for texts that can be hidden, with `onMaskPressed`. */
  readonly isMasked?: boolean
  readonly onMaskPressed?: () => void
  /** Where the next letter goes, for texts that are formatted while they are typed. */
  readonly caret?: number
  readonly isMultiline?: boolean
  readonly onBlur?: () => void
  /** The page opens with the keyboard in this field. */
  readonly autoFocus?: boolean
}

/** A field to type in, with its label above and what is wrong below. */
export function TextField({
  label,
  value,
  error,
  hint,
  isDisabled,
  testID,
  onChange,
  kind = 'text',
  filter,
  onSubmit,
  isMasked,
  onMaskPressed,
  caret,
  isMultiline,
  onBlur,
  autoFocus,
}: TextFieldProps) {
  const { t } = useTranslation()
  const input = useRef<TextInput>(null)
  const focusNext = useNextField(input)
  const [isFocused, setIsFocused] = useState(false)
  const errorId = useId()
  const forBrowsers = { 'aria-invalid': Boolean(error), 'aria-describedby': error ? errorId : undefined }

  return (
    <Labelled label={label} error={error} errorId={errorId}>
      <View style={[styles.box, isFocused && styles.focused, error && styles.wrong, isDisabled && styles.disabled]}>
        <TextInput
          ref={input}
          {...kinds[kind]}
          {...forBrowsers}
          accessibilityLabel={label}
          accessibilityHint={error ? t(error) : undefined}
          allowFontScaling={false}
          value={value}
          onChangeText={(text) => onChange(filter ? filter(text, value) : text)}
          selection={caret === undefined || value === '' ? undefined : { start: caret, end: caret }}
          placeholder={hint}
          placeholderTextColor={colors.textSoft}
          editable={!isDisabled}
          multiline={isMultiline}
          autoFocus={autoFocus}
          secureTextEntry={isMasked}
          returnKeyType={isMultiline ? undefined : onSubmit ? 'done' : 'next'}
          submitBehavior={isMultiline ? 'newline' : 'submit'}
          onSubmitEditing={isMultiline ? undefined : (onSubmit ?? focusNext)}
          onFocus={() => setIsFocused(true)}
          onBlur={() => {
            setIsFocused(false)
            onBlur?.()
          }}
          testID={testID}
          style={[styles.input, { fontFamily: fontFamily(currentLanguage()) }, isMultiline && styles.multiline]}
        />
        {onMaskPressed && (
          <IconButton
            icon={isMasked ? 'show' : 'hide'}
            label={t(isMasked ? 'app.showText' : 'app.hideText')}
            onPress={onMaskPressed}
            color={colors.textSoft}
            testID={testID && `${testID}_mask`}
          />
        )}
      </View>
    </Labelled>
  )
}

interface ChoiceFieldProps extends FieldProps {
  readonly onPress: () => void
  /** Before the value. */
  readonly picture?: ReactNode
  readonly icon?: Parameters<typeof Icon>[0]['name']
}

/** Looks like a field to type in, but a tap opens the choices. */
export function ChoiceField({
  label,
  value,
  error,
  hint,
  isDisabled,
  testID,
  onPress,
  picture,
  icon = 'down',
}: ChoiceFieldProps) {
  const { t } = useTranslation()
  const errorId = useId()
  return (
    <Labelled label={label} error={error} errorId={errorId}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={value ? `${label}, ${value}` : label}
        accessibilityHint={error ? t(error) : undefined}
        disabled={isDisabled}
        onPress={onPress}
        testID={testID}
        style={[styles.box, error && styles.wrong, isDisabled && styles.disabled]}
      >
        {picture && <View style={styles.picture}>{picture}</View>}
        <Text kind="callout" color={value ? 'text' : 'textSoft'} lines={1} style={styles.choice}>
          {value || hint || ' '}
        </Text>
        <View style={styles.choiceIcon}>
          <Icon name={icon} size={20} color={colors.textSoft} />
        </View>
      </Pressable>
    </Labelled>
  )
}

interface LabelledProps extends Pick<FieldProps, 'label' | 'error'> {
  readonly errorId: string
  readonly children: ReactNode
}

function Labelled({ label, error, errorId, children }: LabelledProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.field}>
      <View aria-hidden>
        <Text kind="subheadline">{label}</Text>
      </View>
      {children}
      {error && (
        <View nativeID={errorId} accessibilityLiveRegion="polite">
          <Text kind="footnote" color="danger">
            {t(error)}
          </Text>
        </View>
      )}
    </View>
  )
}

const asTyped = { autoCapitalize: 'none', autoCorrect: false, spellCheck: false } as const
const ofAName = { autoCapitalize: 'words', autoCorrect: false, spellCheck: false } as const

const kinds = {
  text: {},
  name: ofAName,
  givenName: { ...ofAName, autoComplete: 'given-name' },
  familyName: { ...ofAName, autoComplete: 'family-name' },
  fullName: { ...ofAName, autoComplete: 'name' },
  username: { ...asTyped, autoComplete: 'username', keyboardType: 'email-address', inputMode: 'email' },
  email: { ...asTyped, autoComplete: 'email', keyboardType: 'email-address', inputMode: 'email' },
  password: { ...asTyped, autoComplete: 'current-password' },
  newPassword: { ...asTyped, autoComplete: 'new-password' },
  phone: { autoComplete: 'tel', inputMode: 'tel' },
  decimal: { autoComplete: 'off', inputMode: 'decimal' },
  digits: { autoComplete: 'off', inputMode: 'numeric' },
  streetAddress: { autoComplete: 'street-address' },
  postalCode: { autoComplete: 'postal-code' },
  search: { ...asTyped, autoComplete: 'off', inputMode: 'search' },
  cardNumber: { autoComplete: 'cc-number', inputMode: 'numeric' },
  cardExpiry: { autoComplete: 'cc-exp', inputMode: 'numeric' },
  cardCode: { autoComplete: 'cc-csc', inputMode: 'numeric' },
  cardHolder: { ...ofAName, autoComplete: 'cc-name' },
} as const satisfies Record<string, TextInputProps>

const styles = StyleSheet.create({
  field: { gap: space.s },
  box: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: radius.m,
    borderWidth: 1,
    borderColor: colors.field,
    backgroundColor: colors.field,
  },
  focused: { borderColor: colors.primary, backgroundColor: colors.surface },
  wrong: { borderColor: colors.danger },
  disabled: { opacity: 0.5 },
  input: {
    flex: 1,
    minHeight: 46,
    paddingHorizontal: space.m,
    fontSize: fontSizes.callout,
    color: colors.text,
    outlineStyle: 'none' as 'solid',
  },
  multiline: { minHeight: 96, paddingVertical: 12, textAlignVertical: 'top' },
  choice: { flex: 1, paddingHorizontal: space.m },
  picture: { paddingLeft: space.m },
  choiceIcon: { paddingRight: 12 },
})
