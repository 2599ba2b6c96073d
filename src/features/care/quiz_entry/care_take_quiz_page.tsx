import { useTranslation } from 'react-i18next'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { build } from '../../../session/build_settings'
import { Button } from '../../../ui/button'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Logo } from '../../../ui/pictures/logo'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { space } from '../../../ui/theme'
import { getStarted } from './quiz_entry_actions'

export function CareTakeQuizPage() {
  const { t } = useTranslation()
  const { height } = useWindowDimensions()
  const cover = useLanguage() === 'th' ? 'care-cover-th' : 'care-cover-en'
  return (
    <Page title={<Logo app="care" />}>
      <ScrollContent style={styles.content}>
        <View style={styles.cover}>
          <NetworkImage
            url={`${build().CDN_URL}/care/dist/packages/${cover}.webp`}
            width="100%"
            height={Math.max(300, height / 2)}
          />
        </View>
        <Text kind="title_2" isHeader centered>
          {t('careTakeQuizPage.title')}
        </Text>
        <Text color="textSoft" centered>
          {t('careTakeQuizPage.subtitle')}
        </Text>
        <Button
          kind="accent"
          label={t('careTakeQuizPage.getStarted')}
          onPress={() => void getStarted()}
          testID="careTakeQuizPage.getStarted"
        />
      </ScrollContent>
    </Page>
  )
}

const styles = StyleSheet.create({
  content: { paddingTop: 0 },
  cover: { marginHorizontal: -space.m, marginBottom: space.s },
})
