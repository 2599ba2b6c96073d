import { useTranslation } from 'react-i18next'
import { useWindowDimensions, View } from 'react-native'
import { Logo } from '../../../ui/pictures/logo'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { DNASplashView } from '../../onboarding'

export function LoginHeader({ isCare }: { readonly isCare: boolean }) {
  const { t } = useTranslation()
  const { width, height } = useWindowDimensions()
  return (
    <View style={{ width, alignSelf: 'center', marginTop: -space.m }}>
      {/* On short screens, the login button must be visible without scrolling. */}
      <DNASplashView height={height < 700 ? 128 : 200}>
        <Logo app={isCare ? 'care' : 'dna'} height={isCare ? 36 : 56} />
        <Text kind="subheadline" color="textSoft" centered style={{ maxWidth: 220, marginTop: space.s }}>
          {t(`loginPage.${isCare ? 'careSlogan' : 'dnaSlogan'}`)}
        </Text>
      </DNASplashView>
    </View>
  )
}
