import Mail from 'lucide-react-native/icons/mail'
import Megaphone from 'lucide-react-native/icons/megaphone'
import { StyleSheet, View } from 'react-native'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'

interface ConsultInstructionsProps {
  /** Parts of a sentence, such as "The button to join appears", "24 hours" and "before the call". */
  readonly whenToJoin: readonly [before: string, time: string, after: string]
  /** Texts before and after a mail icon, such as "Sign in to your" and "Google account to be ready". */
  readonly whatToPrepare: readonly [before: string, after: string]
}

export function ConsultInstructions({ whenToJoin, whatToPrepare }: ConsultInstructionsProps) {
  const [before, time, after] = whenToJoin
  return (
    <View style={styles.instructions}>
      <Megaphone size={20} color={colors.accent} aria-hidden />
      <View style={styles.texts}>
        <Text kind="footnote">
          {before}
          <Text kind="footnote" color="accent">
            {time}
          </Text>
          {after}
        </Text>
        <View style={styles.line}>
          <Text kind="footnote" color="textSoft">
            {whatToPrepare[0]}
          </Text>
          <Mail size={16} color={colors.textSoft} aria-hidden />
          <Text kind="footnote" color="textSoft">
            {whatToPrepare[1]}
          </Text>
        </View>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  instructions: {
    flexDirection: 'row',
    gap: 12,
    marginTop: space.m,
    paddingTop: 12,
    borderTopWidth: 1,
    borderColor: colors.border,
  },
  texts: { flex: 1, gap: space.xs },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 6 },
})
