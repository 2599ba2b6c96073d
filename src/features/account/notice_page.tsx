import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { Page } from '../../ui/page'
import { Text } from '../../ui/text'
import { space } from '../../ui/theme'

interface NoticePageProps {
  readonly picture?: ReactNode
  readonly title?: string
  readonly children?: ReactNode
  /** What to do next. */
  readonly buttons: ReactNode
}

/** A page without fields: a picture, what there is to say, and the way on below. */
export function NoticePage({ picture, title, children, buttons }: NoticePageProps) {
  return (
    <Page onBack={null} bottom={<View style={styles.buttons}>{buttons}</View>}>
      <ScrollView contentContainerStyle={styles.content}>
        {picture}
        {title && (
          <Text kind="title_2" isHeader centred>
            {title}
          </Text>
        )}
        {children}
      </ScrollView>
    </Page>
  )
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: space.l, gap: space.m },
  buttons: { width: '100%', maxWidth: 560, alignSelf: 'center', gap: space.s },
})
