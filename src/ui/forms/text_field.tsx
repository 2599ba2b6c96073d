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
import { currentLanguage } from '../texts'
import { colors, fontSizes, radius, space } from '../theme'
import { useFault, useNextField } from './form_page'

type IconName = Parameters<typeof Icon>[0]['name']

interface FieldProps {
  readonly label: string
  /** The page asks for it in large letters already: only screen readers hear the label. */
  readonly isLabelHidden?: boolean
  readonly value: string
  /** What is wrong, shown below the field. */
  readonly error?: ValidationError | null
  /** Good to know, shown below the field while nothing is wrong. */
  readonly note?: string | null
  readonly hint?: string
  readonly isDisabled?: boolean
  readonly testID?: string
}

export interface TextFieldProps extends FieldProps {
  readonly onChange: (text: string) => void
  /** What is wrong, in the words of the server. */
  readonly refusal?: string | null
  /** Chooses the keyboard, and tells the phone what it can fill in. */
  readonly kind?: keyof typeof kinds
  /** Corrects what was typed or pasted; the text before it can be kept. */
  readonly filter?: (text: string, before: string) => string
  /** For the last field of a form: what the keyboard's done key does. */
  readonly onSubmit?: () => void
  /** Given for texts that can be hidden, with `onMaskPressed`. */
  readonly isMasked?: boolean
  readonly onMaskPressed?: () => void
  /** Before the text. */
  readonly icon?: IconName
  /** After the text: another way to fill in the field, such as the camera. */
  readonly button?: ReactNode
  /** Where the next letter goes, for texts that are formatted while they are typed. */
  readonly caret?: number
  readonly isMultiline?: boolean
  /** A long text goes on in the next line, but has no line breaks of its own. */
  readonly isWrapped?: boolean
  /** Shows what follows from other fields. */
  readonly isReadOnly?: boolean
  /** The page opens with the keyboard in this field. */
  readonly autoFocus?: boolean
}

/** A field to type in, with its label above and what is wrong below. */
export function TextField({
  label,
  isLabelHidden,
  value,
  error,
  refusal,
  note,
  hint,
  isDisabled,
  testID,
  onChange,
  kind = 'text',
  filter,
  onSubmit,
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
  const input = useRef<TextInput>(null)
  const isFixed = isDisabled || isReadOnly
  const focusNext = useNextField(input, !isFixed)
  const [isFocused, setIsFocused] = useState(false)
  const messageId = useId()
  const isWrong = Boolean(error || refusal)
  const message = (error ? t(error) : refusal) || note
  const forBrowsers = { 'aria-invalid': isWrong, 'aria-describedby': message ? messageId : undefined }
  const change = (typed: string) => {
    const text = filter ? filter(typed, value) : typed
    if (text !== typed && caret === undefined) keepCaret(input.current)
    onChange(text)
  }

  return (
    <Labelled label={isLabelHidden ? null : label} message={message} isWrong={isWrong} messageId={messageId}>
      <View
        style={[
          styles.box,
          isReadOnly && styles.readOnly,
          isFocused && !isReadOnly && styles.focused,
          isWrong && styles.wrong,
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
          {...forBrowsers}
          accessibilityLabel={label}
          accessibilityHint={message ?? undefined}
          aria-disabled={isDisabled}
          allowFontScaling={false}
          value={value}
          onChangeText={change}
          selection={caret === undefined || value === '' ? undefined : { start: caret, end: caret }}
          placeholder={hint}
          placeholderTextColor={colors.textSoft}
          editable={!isFixed}
          multiline={isMultiline || isWrapped}
          blurOnSubmit={isWrapped || undefined}
          autoFocus={autoFocus}
          secureTextEntry={isMasked}
          returnKeyType={isMultiline ? undefined : onSubmit ? 'done' : 'next'}
          submitBehavior={isMultiline ? 'newline' : 'submit'}
          onSubmitEditing={isMultiline ? undefined : (onSubmit ?? focusNext)}
          onFocus={() => setIsFocused(true)}
          onBlur={() => setIsFocused(false)}
          testID={testID}
          style={[
            styles.input,
            { fontFamily: fontFamily(currentLanguage(), false) },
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
    </Labelled>
  )
}

interface ChoiceFieldProps extends FieldProps {
  readonly onPress: () => void
  /** Before the value. */
  readonly picture?: ReactNode
  readonly icon?: IconName
}

/** Looks like a field to type in, but a tap opens the choices. */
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
  const forBrowsers = { 'aria-describedby': message ? messageId : undefined }
  return (
    <Labelled label={isLabelHidden ? null : label} message={message} isWrong={Boolean(error)} messageId={messageId}>
      <Tappable
        {...forBrowsers}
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
    </Labelled>
  )
}

interface LabelledProps {
  readonly label: string | null
  readonly message: string | null | undefined
  readonly isWrong: boolean
  readonly messageId: string
  readonly children: ReactNode
}

function Labelled({ label, message, isWrong, messageId, children }: LabelledProps) {
  const place = useRef<View>(null)
  useFault(place, isWrong)
  return (
    <View ref={place} style={styles.field}>
      {label !== null && (
        <View aria-hidden>
          <Text kind="subheadline">{label}</Text>
        </View>
      )}
      {children}
      {message && (
        <View nativeID={messageId} accessibilityLiveRegion="polite">
          <Text kind="footnote" color={isWrong ? 'danger' : 'textSoft'}>
            {message}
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
  streetAddress: { ...ofAName, autoComplete: 'street-address' },
  addressLine1: { ...ofAName, autoComplete: 'address-line1' },
  addressLine2: { ...ofAName, autoComplete: 'address-line2' },
  postalCode: { ...asTyped, autoCapitalize: 'characters', autoComplete: 'postal-code' },
  voucher: { ...asTyped, autoCapitalize: 'characters', autoComplete: 'off' },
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
