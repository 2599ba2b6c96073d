import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native'
import { showSheet } from '../dialogs/dialog_stack'
import { ChoiceField, TextField } from '../forms/text_field'
import type { ValidationError } from '../inputs/input'
import { ChoiceRow } from '../row'
import { Text } from '../text'
import { space } from '../theme'

interface Choices<Entry> {
  readonly label: string
  readonly chosen: Entry | undefined
  readonly idOf: (entry: Entry) => string
  readonly textOf: (entry: Entry) => string
  readonly matches: (entry: Entry, lowerCaseSearch: string) => boolean
  readonly emptyMessage: string
}

interface PickerFieldProps<Entry> extends Choices<Entry> {
  readonly getEntries: () => readonly Entry[]
  /** Shown if `chosen` is undefined, because a saved address can contain unknown places. */
  readonly savedText?: string | null
  readonly error?: ValidationError | null
  readonly onChanged: (entry: Entry) => void
}

export function PickerField<Entry>({ getEntries, savedText, error, onChanged, ...choices }: PickerFieldProps<Entry>) {
  const { t } = useTranslation()
  const { label, chosen, textOf } = choices
  const open = async () => {
    const entries = getEntries()
    const entry = await showSheet<Entry>((close) => <Picker {...choices} entries={entries} onChosen={close} />)
    if (entry !== undefined) onChanged(entry)
  }
  return (
    <ChoiceField
      label={label}
      value={chosen === undefined ? (savedText ?? '') : textOf(chosen)}
      hint={t('shippingForm.select')}
      error={error}
      onPress={open}
      testID={`${label}-input`}
    />
  )
}

interface PickerProps<Entry> extends Choices<Entry> {
  readonly entries: readonly Entry[]
  readonly onChosen: (entry: Entry) => void
}

function Picker<Entry>({ label, entries, chosen, idOf, textOf, matches, emptyMessage, onChosen }: PickerProps<Entry>) {
  const { t } = useTranslation()
  const { height } = useWindowDimensions()
  const [search, setSearch] = useState('')
  // Many users type the Thai letter เ twice instead of แ, because both look the same.
  const query = search.trim().toLowerCase().replaceAll('เเ', 'แ')
  const results = entries.filter((entry) => matches(entry, query))
  const [first, second] = results
  return (
    <View style={[styles.picker, { height: height * 0.8 }]}>
      <View style={styles.search}>
        <TextField
          label={label}
          value={search}
          onChange={setSearch}
          hint={t('hintText.search')}
          kind="search"
          onSubmit={() => first !== undefined && second === undefined && onChosen(first)}
          testID="picker_search"
        />
      </View>
      <FlatList
        role="radiogroup"
        aria-label={label}
        data={results}
        keyExtractor={idOf}
        renderItem={({ item }) => (
          <ChoiceRow
            label={textOf(item)}
            isChosen={chosen !== undefined && idOf(item) === idOf(chosen)}
            onPress={() => onChosen(item)}
          />
        )}
        initialNumToRender={14}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.list}
        ListEmptyComponent={
          <View accessibilityLiveRegion="polite" style={styles.empty}>
            <Text kind="subheadline" color="textSoft" centered>
              {emptyMessage}
            </Text>
          </View>
        }
      />
    </View>
  )
}

const styles = StyleSheet.create({
  picker: { flexShrink: 1 },
  search: { paddingHorizontal: space.m, paddingBottom: space.s },
  list: { paddingHorizontal: space.s, paddingBottom: space.l },
  empty: { padding: space.l },
})
