import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { fromLanguageCode, labelFromLanguageCode } from '../../../api/localized_text'
import { mapVarToString } from '../../../core/text_format'
import { build } from '../../../session/build_settings'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { replaceAll } from '../../../ui/navigation/navigation'
import { BottomBar } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { column, space } from '../../../ui/theme'
import type { CareQuizBloc } from './care_quiz_bloc'

export function CareQuizThankYouPage({ bloc }: { readonly bloc: CareQuizBloc }) {
  const language = useLanguage()
  const { quizData, info } = useBlocState(bloc, (state) => state)
  const { message, signatureText, quizBtnText } = quizData?.goodbyeScreen ?? {}
  const width = Math.min(useWindowDimensions().width, column.maxWidth) - 2 * space.m
  return (
    <View style={styles.page}>
      <ScrollContent style={styles.content}>
        <NetworkImage
          url={`${build().CDN_URL}/care/dist/packages/care-all-packages.webp`}
          width={width}
          height={width / 1.9}
          borderRadius={16}
          whenFailed={null}
        />
        <Text kind="title_2" isHeader centered>
          {mapVarToString(fromLanguageCode(message, language), info)}
        </Text>
        <Text kind="headline" color="primary" centered>
          {signatureText ?? ''}
        </Text>
      </ScrollContent>
      <BottomBar>
        <Button label={labelFromLanguageCode(quizBtnText, language)} onPress={() => replaceAll('/care/quiz-start')} />
      </BottomBar>
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { alignItems: 'center', justifyContent: 'center', gap: space.l },
})
