import { Image } from 'expo-image'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import { build } from '../../../session/build_settings'
import { getCarePackageAsset } from '../../../session/care_package'
import { ChangeLanguageActionWidget } from '../../../ui/app_bar_actions'
import { Button } from '../../../ui/button'
import { CareLogo } from '../../../ui/care_logo'
import { push } from '../../../ui/navigation'
import { Page } from '../../../ui/page'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'
import { Helix } from '../helix'

/** Tells somebody with a DNA result what Care would make of it. */
export function CAREQuizOnDNAOnboarding() {
  const { t } = useTranslation()
  const { width, height } = useWindowDimensions()
  const [isPictureMissing, setIsPictureMissing] = useState(false)
  const size = { width: width * 0.6, height: height * 0.35 }
  return (
    <Page title={<CareLogo height={20} />} actions={<ChangeLanguageActionWidget />}>
      <ScrollView contentContainerStyle={styles.content}>
        {isPictureMissing ? (
          <Helix width={96} height={size.height} />
        ) : (
          <Image
            source={getCarePackageAsset('gold')}
            style={size}
            contentFit="contain"
            onError={() => setIsPictureMissing(true)}
          />
        )}
        <Text isHeader centred style={styles.name}>
          CARE Gold
        </Text>
        <Text kind="headline" color="accent" centred style={styles.subtitle}>
          {t('careQuizTeaser.subtitle')}
        </Text>
        <Text kind="callout" color="textSoft" centred style={styles.body}>
          {t('careQuizTeaser.body')}
        </Text>
        <View style={styles.buttons}>
          <Button
            label={t('careQuizTeaser.getStartedButton')}
            onPress={() => push('/care/quiz-show-dna-result-page', { from: '/dna_quiz_get_start_page' })}
            style={styles.getStarted}
          />
          <Button
            kind="secondary"
            label={t('careQuizTeaser.selectPackage')}
            onPress={() =>
              push('/webview', {
                url: `${build().BASE_API_URL}care/select-package`,
                widgetTitle: <CareLogo height={20} />,
              })
            }
          />
        </View>
      </ScrollView>
    </Page>
  )
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, alignItems: 'center', paddingHorizontal: space.m, paddingVertical: space.l },
  name: { fontSize: 24, lineHeight: 36, fontWeight: '700', color: '#8A6410' },
  subtitle: { marginTop: space.l },
  body: { maxWidth: 310, marginTop: space.s, marginBottom: space.l },
  buttons: { width: '100%', maxWidth: 500, gap: space.s },
  getStarted: { backgroundColor: colors.accent },
})
