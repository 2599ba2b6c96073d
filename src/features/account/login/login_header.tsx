import { View } from 'react-native'
import { Logo } from '../../../ui/pictures/logo'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { DNASplashView } from '../../onboarding'

/** The logo, and what the app promises; that reads the same in every language. */
export function LoginHeader({ isCare }: { readonly isCare: boolean }) {
  return (
    <View style={{ marginTop: -space.m, marginHorizontal: -space.m }}>
      <DNASplashView height={200}>
        <Logo app={isCare ? 'care' : 'dna'} height={isCare ? 40 : 62} />
        <Text kind="subheadline" color="textSoft" centred style={{ width: 220, marginTop: space.s }}>
          {isCare ? 'PERSONALIZED VITAMINS FROM YOUR DNA' : 'Unlock the power in your DNA'}
        </Text>
      </DNASplashView>
    </View>
  )
}
