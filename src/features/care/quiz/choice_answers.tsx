import { StyleSheet, View } from 'react-native'
import { labelFromLanguageCode } from '../../../api/localized_text'
import { ChoiceBox } from '../../../ui/forms/choice_box'
import { ChoiceList } from '../../../ui/row'
import { useLanguage } from '../../../ui/texts'
import type { AnswerProps } from './care_quiz_question'

export function CareQuizSingleChoiceInputForm({ choices, answer, onSubmitted }: AnswerProps) {
  const language = useLanguage()
  return (
    <ChoiceList>
      <View style={styles.list}>
        {choices.map(({ choiceId, choiceBody }) => (
          <ChoiceBox
            key={choiceId}
            role="radio"
            label={labelFromLanguageCode(choiceBody, language)}
            isChosen={choiceId === answer?.choiceId}
            onPress={() => onSubmitted({ choiceId })}
          />
        ))}
      </View>
    </ChoiceList>
  )
}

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
            <ChoiceBox
              role="checkbox"
              label={labelFromLanguageCode(choiceBody, language)}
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

const styles = StyleSheet.create({
  list: { gap: 12 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 12 },
  cell: { width: '48.25%' },
})
