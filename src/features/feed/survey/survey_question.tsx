import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { AccessibilityInfo, StyleSheet, View } from 'react-native'
import type { FeedSurveyFormData, FeedSurveyFormItemData } from '../../../api/news/post'
import { getDateWithoutTime } from '../../../core/date_format'
import { parseServerDate } from '../../../core/server_date'
import { emailText } from '../../../ui/address/filters'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { dateText } from '../../../ui/formats'
import { ChoiceBox } from '../../../ui/forms/choice_box'
import { SwitchRow } from '../../../ui/forms/switch_row'
import { ChoiceField, TextField } from '../../../ui/forms/text_field'
import { ChoiceList, ChoiceRow } from '../../../ui/row'
import { Text } from '../../../ui/text'
import { radius, space } from '../../../ui/theme'
import { ImageWidget } from '../post_media'
import { showDayPicker } from './day_picker'
import { isText, type SurveyFormSettings, withToggledItem } from './feed_survey_bloc'

interface QuestionProps {
  readonly question: FeedSurveyFormData
  readonly form?: SurveyFormSettings
  readonly errorText: string | null
  readonly onChange: (question: FeedSurveyFormData) => void
  readonly onSubmit: () => void
}

export function SurveyQuestion(props: QuestionProps) {
  const { form, question } = props
  const { label, description, imageUrl, type, hiddenLabel } = question
  const text = label ?? ''
  // Switches always need a label.
  const isLabelVisible = !hiddenLabel || type === 'Switch'
  // Screen readers on phones don't announce the next question by themselves.
  useEffect(() => AccessibilityInfo.announceForAccessibility(text), [text])
  return (
    <>
      {form?.title && (
        <Text kind="title_3" isHeader>
          {form.title}
        </Text>
      )}
      {form?.description && (
        <Text kind="subheadline" style={styles.formDescription}>
          {form.description}
        </Text>
      )}
      {isLabelVisible && (
        <>
          <ImageWidget url={imageUrl ?? ''} borderRadius={radius.m} />
          <View style={styles.words}>
            <Text kind="title_2" isHeader>
              {text}
            </Text>
            {description && (
              <Text kind="subheadline" color="textSoft">
                {description}
              </Text>
            )}
          </View>
        </>
      )}
      <Answer {...props} />
    </>
  )
}

function Answer({ question, errorText, onChange, onSubmit }: QuestionProps) {
  const { t } = useTranslation()
  const { type, value, items, placeholder, helpText } = question
  const label = question.label ?? ''
  const answer = (newValue: unknown) => onChange({ ...question, value: newValue })
  if (isText(question)) {
    return (
      <TextField
        key={question.key}
        label={label}
        isLabelHidden
        kind={type === 'Email' ? 'email' : 'text'}
        value={typeof value === 'string' ? value : ''}
        onChange={answer}
        filter={type === 'Email' ? emailText : undefined}
        hint={placeholder ?? undefined}
        note={helpText}
        errorText={errorText}
        isMasked={type === 'Password'}
        isMultiline={type === 'TextArea'}
        isWrapped={type === 'Input' || type === 'TextInput'}
        onSubmit={onSubmit}
        testID="survey_text"
      />
    )
  }
  switch (type) {
    case 'RadioButton':
      return (
        <ChoiceList>
          <View style={styles.choices}>
            {items.map((item) => (
              <ChoiceBox
                key={item.key}
                role="radio"
                label={item.label ?? ''}
                isChosen={value !== null && item.value === value}
                onPress={() => answer(item.value)}
              />
            ))}
          </View>
        </ChoiceList>
      )
    case 'Checkbox':
      return (
        <View role="group" aria-label={label} style={styles.choices}>
          {items.map((item) => (
            <ChoiceBox
              key={item.key}
              role="checkbox"
              label={item.label ?? ''}
              isChosen={item.value === true}
              onPress={() => onChange(withToggledItem(question, item))}
            />
          ))}
        </View>
      )
    case 'Select': {
      const chosen = items.find((item) => value !== null && item.value === value)
      const choose = () => showChoices(label, items, chosen).then((item) => item && answer(item.value))
      return (
        <ChoiceField
          label={label}
          isLabelHidden
          value={chosen?.label ?? ''}
          hint={t('newsfeedPage.survey.select')}
          onPress={() => void choose()}
          testID="survey_select"
        />
      )
    }
    case 'Switch':
      return <SwitchRow label={t('dialog.yes')} isOn={value === true} onChange={answer} testID="survey_switch" />
    case 'Date': {
      const date = typeof value === 'string' ? parseServerDate(value) : undefined
      const choose = () =>
        showDayPicker(label, date ? getDateWithoutTime(date) : null).then((day) => day && answer(day.day))
      return (
        <ChoiceField
          label={label}
          isLabelHidden
          value={date ? dateText(date, 'dd MMMM yyyy') : ''}
          hint={t('newsfeedPage.survey.chooseDay')}
          onPress={() => void choose()}
          icon="calendar"
          testID="survey_date"
        />
      )
    }
    default:
      return <Text color="textSoft">{t('newsfeedPage.survey.unknownQuestion')}</Text>
  }
}

function showChoices(
  title: string,
  items: readonly FeedSurveyFormItemData[],
  chosen: FeedSurveyFormItemData | undefined,
): Promise<FeedSurveyFormItemData | undefined> {
  return showSheet<FeedSurveyFormItemData>((close) => (
    <DialogContent title={title}>
      <ChoiceList>
        {items.map((item) => (
          <ChoiceRow key={item.key} label={item.label ?? ''} isChosen={item === chosen} onPress={() => close(item)} />
        ))}
      </ChoiceList>
    </DialogContent>
  ))
}

const styles = StyleSheet.create({
  words: { gap: space.xs },
  choices: { gap: 12 },
  formDescription: { fontStyle: 'italic' },
})
