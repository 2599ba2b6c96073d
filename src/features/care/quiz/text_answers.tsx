import ArrowRight from 'lucide-react-native/icons/arrow-right'
import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { birthdateText } from '../../../core/server_date'
import { emailText } from '../../../ui/address/filters'
import { showBirthdatePickerDialog } from '../../../ui/dialogs/birthdate_picker'
import { ChoiceField, TextField } from '../../../ui/forms/text_field'
import { Email } from '../../../ui/inputs/inputs'
import { Tappable } from '../../../ui/tappable'
import { colors, radius, space } from '../../../ui/theme'
import type { AnswerProps } from './care_quiz_question'

const MAX_LENGTH = 100

/** Text or email input. Errors stay hidden until the user tries to continue. */
export function CareQuizInputForm({ question, title, answer, onSubmitted }: AnswerProps) {
  const isEmail = question.inputType === 'email'
  const [text, setText] = useState(answer?.answer ?? '')
  const [isErrorVisible, setIsErrorVisible] = useState(false)
  const error = !text.trim() ? 'validation.empty' : isEmail ? Email.dirty(text).error : null
  const submit = () => (error ? setIsErrorVisible(true) : onSubmitted({ answer: text }))
  return (
    <FieldWithButton onPress={submit}>
      <TextField
        label={title}
        isLabelHidden
        kind={isEmail ? 'email' : 'text'}
        value={text}
        error={isErrorVisible ? error : null}
        filter={(typed) => (isEmail ? emailText(typed) : typed).slice(0, MAX_LENGTH)}
        onChange={(typed) => {
          setText(typed)
          setIsErrorVisible(false)
        }}
        onSubmit={submit}
        autoFocus
        testID="care_quiz_input"
      />
    </FieldWithButton>
  )
}

/** Date of birth in the format dd/MM/yyyy. */
export function CareQuizDateInputForm({ title, answer, onSubmitted }: AnswerProps) {
  const { t } = useTranslation()
  const [text, setText] = useState(answer?.answer ?? '')
  const [isErrorVisible, setIsErrorVisible] = useState(false)
  async function choose() {
    const date = await showBirthdatePickerDialog(text)
    if (date) setText(birthdateText(date))
  }
  return (
    <FieldWithButton onPress={() => (text ? onSubmitted({ answer: text }) : setIsErrorVisible(true))}>
      <ChoiceField
        label={title}
        isLabelHidden
        hint={t('hintText.birthdate')}
        value={text}
        error={isErrorVisible && !text ? 'validation.required' : null}
        onPress={() => void choose()}
        icon="calendar"
        testID="care_quiz_date"
      />
    </FieldWithButton>
  )
}

function FieldWithButton({ onPress, children }: { readonly onPress: () => void; readonly children: ReactNode }) {
  const { t } = useTranslation()
  return (
    <View style={styles.row}>
      <View style={styles.field}>{children}</View>
      <Tappable
        role="button"
        aria-label={t('careQuizPage.summaryPage.continueButton')}
        onPress={onPress}
        style={styles.button}
        testID="care_quiz_submit"
      >
        <ArrowRight size={24} color={colors.onPrimary} aria-hidden />
      </Tappable>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s },
  field: { flex: 1 },
  button: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    backgroundColor: colors.primary,
  },
})
