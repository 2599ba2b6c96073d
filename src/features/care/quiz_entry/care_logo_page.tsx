import type { ComponentProps, ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { ChangeLanguageActionWidget } from '../../../ui/pages/app_bar_actions'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Logo } from '../../../ui/pictures/logo'
import { space } from '../../../ui/theme'

interface CareLogoPageProps extends Pick<ComponentProps<typeof Page>, 'bottom'> {
  readonly children: ReactNode
  readonly buttons?: ReactNode
}

/** Layout of the pages before the quiz. */
export function CareLogoPage({ bottom, children, buttons }: CareLogoPageProps) {
  return (
    <Page title={<Logo app="care" />} actions={<ChangeLanguageActionWidget />} bottom={bottom}>
      <ScrollContent style={styles.content}>
        {children}
        {buttons && <View style={styles.buttons}>{buttons}</View>}
      </ScrollContent>
    </Page>
  )
}

const styles = StyleSheet.create({
  content: { justifyContent: 'center', paddingHorizontal: space.l },
  buttons: { marginTop: space.m, gap: 12 },
})
