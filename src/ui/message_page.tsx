import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { SafeAreaView } from 'react-native-safe-area-context'
import { Button } from './button'
import { canPop, pop } from './navigation'
import { Text } from './text'
import { colors, space } from './theme'

interface MessagePageProps {
  readonly title: string
  readonly message: string
}

/** A page that has only something to say, and the way back. */
export function MessagePage({ title, message }: MessagePageProps) {
  const { t } = useTranslation()
  return (
    <SafeAreaView style={styles.page}>
      <View style={styles.content}>
        <Text kind="title_2" isHeader centred>
          {title}
        </Text>
        <Text color="textSoft" centred>
          {message}
        </Text>
      </View>
      {canPop() && <Button label={t('app.back')} onPress={() => pop()} />}
    </SafeAreaView>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.background, padding: space.l, gap: space.l },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.m },
})
