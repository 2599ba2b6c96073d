import { type ReactNode, useId, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, TextInput, type TextInputProps, View } from 'react-native'
import { keepCaret } from '../../platform/caret'
import { fontFamily } from '../../platform/fonts'
import { Icon } from '../icon'
import { IconButton } from '../icon_button'
import type { ValidationError } from '../inputs/input'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { useLanguage } from '../texts'
import { colors, fontSizes, radius, space } from '../theme'
import { useFieldError, useNextField } from './form_page'

type IconName = Parameters<typeof Icon>[0]['name']

interface FieldProps {
  readonly label: string
  /** Screen readers still read the hidden label. */
  readonly isLabelHidden?: boolean
  readonly value: string
  readonly error?: ValidationError | null
  /** Help text below the field. */
  readonly note?: string | null
  readonly hint?: string
  readonly isDisabled?: boolean
  readonly testID?: string
}

export interface TextFieldProps extends FieldProps {
  readonly onChange: (text: string) => void
  /** For errors without a translation key, such as a message from the server. */
  readonly errorText?: string | null
  /** Selects the keyboard and the autofill suggestions. */
  readonly kind?: keyof typeof kinds
  /** Returns the corrected text. `before` is the text before the change. */
  readonly filter?: (text: string, before: string) => string
  /** Called when the user presses the "done" key of the keyboard. */
  readonly onSubmit?: () => void
  readonly onBlur?: () => void
  readonly isMasked?: boolean
  /** Adds a button that shows or hides the text. */
  readonly onMaskPressed?: () => void
  readonly icon?: IconName
  readonly button?: ReactNode
  /** Position of the text cursor. Needed if the field reformats the text while the user types. */
  readonly caret?: number
  readonly isMultiline?: boolean
  /** Long text wraps, but the user can't enter line breaks. */
  readonly isWrapped?: boolean
  /** Read-only fields are not grayed out. */
  readonly isReadOnly?: boolean
  readonly autoFocus?: boolean
}

export function TextField({
  label,
  isLabelHidden,
  value,
  error,
  errorText,
  note,
  hint,
  isDisabled,
  testID,
  onChange,
  kind = 'text',
  filter,
  onSubmit,
  onBlur,
  isMasked,
  onMaskPressed,
  icon,
  button,
  caret,
  isMultiline,
  isWrapped,
  isReadOnly,
  autoFocus,
}: TextFieldProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  const input = useRef<TextInput>(null)
  const isEditable = !isDisabled && !isReadOnly
  const focusNext = useNextField(input, isEditable)
  const [isFocused, setIsFocused] = useState(false)
  const messageId = useId()
  const hasError = Boolean(error || errorText)
  const message = (error ? t(error) : errorText) || note
  const webProps = { 'aria-invalid': hasError, 'aria-describedby': message ? messageId : undefined }
  const change = (typed: string) => {
    const text = filter ? filter(typed, value) : typed
    if (text !== typed && caret === undefined) keepCaret(input.current)
    onChange(text)
  }

  return (
    <LabeledField label={isLabelHidden ? null : label} message={message} hasError={hasError} messageId={messageId}>
      <View
        style={[
          styles.box,
          isReadOnly && styles.readOnly,
          isFocused && !isReadOnly && styles.focused,
          hasError && styles.wrong,
          isDisabled && styles.disabled,
        ]}
      >
        {icon && (
          <View style={styles.picture}>
            <Icon name={icon} size={20} color={colors.textSoft} />
          </View>
        )}
        <TextInput
          ref={input}
          {...kinds[kind]}
          {...webProps}
          accessibilityLabel={label}
          accessibilityHint={message ?? undefined}
          aria-disabled={isDisabled}
          allowFontScaling={false}
          value={value}
          onChangeText={change}
          selection={caret === undefined || value === '' ? undefined : { start: caret, end: caret }}
          placeholder={hint}
          placeholderTextColor={colors.textSoft}
          editable={isEditable}
          multiline={isMultiline || isWrapped}
          blurOnSubmit={isWrapped || undefined}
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
          style={[
            styles.input,
            { fontFamily: fontFamily(language, false) },
            isMultiline && styles.multiline,
            isWrapped && styles.wrapped,
          ]}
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
        {button}
      </View>
    </LabeledField>
  )
}

interface ChoiceFieldProps extends FieldProps {
  readonly onPress: () => void
  readonly picture?: ReactNode
  readonly icon?: IconName
}

/** A button that looks like a `TextField`, for example to open a list of choices. */
export function ChoiceField({
  label,
  isLabelHidden,
  value,
  error,
  note,
  hint,
  isDisabled,
  testID,
  onPress,
  picture,
  icon = 'down',
}: ChoiceFieldProps) {
  const { t } = useTranslation()
  const messageId = useId()
  const message = error ? t(error) : note
  const webProps = { 'aria-describedby': message ? messageId : undefined }
  return (
    <LabeledField
      label={isLabelHidden ? null : label}
      message={message}
      hasError={Boolean(error)}
      messageId={messageId}
    >
      <Tappable
        {...webProps}
        role="button"
        aria-label={value ? `${label}, ${value}` : label}
        accessibilityHint={message ?? undefined}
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
      </Tappable>
    </LabeledField>
  )
}

interface WithErrorProps {
  readonly error: ValidationError | null | undefined
  readonly children: ReactNode
}

/** Shows the error of a choice that is not a `ChoiceField`, such as a checkbox. */
export function WithError({ error, children }: WithErrorProps) {
  const { t } = useTranslation()
  return (
    <LabeledField label={null} message={error && t(error)} hasError={Boolean(error)}>
      {children}
    </LabeledField>
  )
}

interface LabeledFieldProps {
  readonly label: string | null
  readonly message: string | null | undefined
  readonly hasError: boolean
  readonly messageId?: string
  readonly children: ReactNode
}

function LabeledField({ label, message, hasError, messageId, children }: LabeledFieldProps) {
  const container = useRef<View>(null)
  useFieldError(container, hasError ? [label, message].filter(Boolean).join(': ') : null)
  return (
    <View ref={container} style={styles.field}>
      {label !== null && (
        <View aria-hidden>
          <Text kind="subheadline">{label}</Text>
        </View>
      )}
      {children}
      {message && (
        <View nativeID={messageId} accessibilityLiveRegion="polite">
          <Text kind="footnote" color={hasError ? 'danger' : 'textSoft'}>
            {message}
          </Text>
        </View>
      )}
    </View>
  )
}

const withoutCorrection = { autoCapitalize: 'none', autoCorrect: false, spellCheck: false } as const
const forNames = { autoCapitalize: 'words', autoCorrect: false, spellCheck: false } as const

const kinds = {
  text: {},
  name: forNames,
  givenName: { ...forNames, autoComplete: 'given-name' },
  familyName: { ...forNames, autoComplete: 'family-name' },
  fullName: { ...forNames, autoComplete: 'name' },
  username: { ...withoutCorrection, autoComplete: 'username', keyboardType: 'email-address', inputMode: 'email' },
  email: { ...withoutCorrection, autoComplete: 'email', keyboardType: 'email-address', inputMode: 'email' },
  password: { ...withoutCorrection, autoComplete: 'current-password' },
  newPassword: { ...withoutCorrection, autoComplete: 'new-password' },
  phone: { autoComplete: 'tel', inputMode: 'tel' },
  decimal: { autoComplete: 'off', inputMode: 'decimal' },
  digits: { autoComplete: 'off', inputMode: 'numeric' },
  streetAddress: { ...forNames, autoComplete: 'street-address' },
  addressLine1: { ...forNames, autoComplete: 'address-line1' },
  addressLine2: { ...forNames, autoComplete: 'address-line2' },
  postalCode: { ...withoutCorrection, autoCapitalize: 'characters', autoComplete: 'postal-code' },
  voucher: { ...withoutCorrection, autoCapitalize: 'characters', autoComplete: 'off' },
  search: { ...withoutCorrection, autoComplete: 'off', inputMode: 'search' },
  cardNumber: { autoComplete: 'cc-number', inputMode: 'numeric' },
  cardExpiry: { autoComplete: 'cc-exp', inputMode: 'numeric' },
  cardCode: { autoComplete: 'cc-csc', inputMode: 'numeric' },
  cardHolder: { ...forNames, autoComplete: 'cc-name' },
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
  readOnly: { backgroundColor: colors.surface, borderColor: colors.border },
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: 46,
    paddingHorizontal: space.m,
    fontSize: fontSizes.callout,
    color: colors.text,
    outlineStyle: 'none' as 'solid',
  },
  multiline: { minHeight: 96, lineHeight: 24, paddingVertical: 12, textAlignVertical: 'top' },
  wrapped: { minHeight: 70, maxHeight: 140, paddingVertical: 10, lineHeight: 24, textAlignVertical: 'top' },
  choice: { flex: 1, paddingHorizontal: space.m },
  picture: { paddingLeft: space.m },
  choiceIcon: { paddingRight: 12 },
})
