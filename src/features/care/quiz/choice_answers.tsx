import { StyleSheet, View } from 'react-native'
import { fromLanguageCode } from '../../../api/localized_text'
import { Icon } from '../../../ui/icon'
import { ChoiceList } from '../../../ui/row'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { colors, radius, space } from '../../../ui/theme'
import type { AnswerProps } from './care_quiz_question'

/** One of several: a tap answers, and leads on. */
export function CareQuizSingleChoiceInputForm({ choices, answer, onSubmitted }: AnswerProps) {
  const language = useLanguage()
  return (
    <ChoiceList>
      <View style={styles.list}>
        {choices.map(({ choiceId, choiceBody }) => (
          <Choice
            key={choiceId}
            role="radio"
            label={fromLanguageCode(choiceBody, language)}
            isChosen={choiceId === answer?.choiceId}
            onPress={() => onSubmitted({ choiceId })}
          />
        ))}
      </View>
    </ChoiceList>
  )
}

/** As many as the step allows. */
export function CareQuizMultipleChoiceInputForm({ question, choices, answer, onChanged }: AnswerProps) {
  const language = useLanguage()
  const chosen = answer?.choiceIds ?? []
  const isFull = question.maxChoice !== null && chosen.length >= question.maxChoice
  return (
    <View style={styles.grid}>
      {choices.map(({ choiceId, choiceBody }) => {
        const isChosen = chosen.includes(choiceId)
        const others = chosen.filter((id) => id !== choiceId)
        return (
          <View key={choiceId} style={styles.cell}>
            <Choice
              role="checkbox"
              label={fromLanguageCode(choiceBody, language)}
              isChosen={isChosen}
              isDisabled={isFull && !isChosen}
              onPress={() => onChanged({ choiceIds: isChosen ? others : [...others, choiceId] })}
            />
          </View>
        )
      })}
    </View>
  )
}

interface ChoiceProps {
  readonly role: 'radio' | 'checkbox'
  readonly label: string
  readonly isChosen: boolean
  readonly isDisabled?: boolean
  readonly onPress: () => void
}

function Choice({ role, label, isChosen, isDisabled, onPress }: ChoiceProps) {
  return (
    <Tappable
      role={role}
      aria-label={label}
      aria-checked={isChosen}
      disabled={isDisabled}
      onPress={onPress}
      style={[styles.choice, isChosen && styles.chosen]}
    >
      <View
        style={[styles.mark, role === 'radio' && styles.round, isChosen && styles.filled, isDisabled && styles.faint]}
      >
        {isChosen && <Icon name="check" size={16} color={colors.onPrimary} />}
      </View>
      <Text kind="callout" style={[styles.label, isDisabled && styles.faint]}>
        {label}
      </Text>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  list: { gap: 12 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 12 },
  cell: { width: '48.25%' },
  choice: {
    flexGrow: 1,
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: space.s,
    borderRadius: radius.m,
    borderWidth: 1.5,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  chosen: { borderColor: colors.primary, backgroundColor: colors.primarySoft },
  mark: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 7,
    borderWidth: 1.5,
    borderColor: colors.primary,
  },
  round: { borderRadius: radius.round },
  filled: { backgroundColor: colors.primary },
  label: { flex: 1 },
  faint: { opacity: 0.45 },
})
