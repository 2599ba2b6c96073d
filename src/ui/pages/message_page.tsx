import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { ScrollView, StyleSheet } from 'react-native'
import { Button } from '../button'
import { useHasPageBelow } from '../navigation/back_press'
import { pop } from '../navigation/navigation'
import { Text } from '../text'
import { column, space } from '../theme'
import { Page } from './page'

interface MessagePageProps {
  readonly barTitle?: string
  readonly picture?: ReactNode
  readonly title?: string
  readonly children?: ReactNode
  /** Defaults to a back button. Pass null to hide the button. */
  readonly buttons?: ReactNode
}

export function MessagePage({ barTitle, picture, title, children, buttons }: MessagePageProps) {
  const { t } = useTranslation()
  const hasPageBelow = useHasPageBelow()
  const bottomButtons = buttons === undefined && hasPageBelow ? <Button label={t('app.back')} onPress={pop} /> : buttons
  return (
    <Page title={barTitle} onBack={null} bottom={bottomButtons}>
      <ScrollView contentContainerStyle={styles.content}>
        {picture}
        {title && (
          <Text kind="title_2" isHeader centered>
            {title}
          </Text>
        )}
        {children}
      </ScrollView>
    </Page>
  )
}

const styles = StyleSheet.create({
  content: { ...column, flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: space.l, gap: space.m },
})
