import { Image, View } from 'react-native'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { DNASplashView } from '../../onboarding'

/** The logo, and what the app promises. */
export function LoginHeader({ isCare }: { readonly isCare: boolean }) {
  const { logo, name, shape, promise } = isCare ? care : dna
  return (
    <View style={{ marginTop: -space.m, marginHorizontal: -space.m }}>
      <DNASplashView height={200}>
        <Image source={logo} alt={name} resizeMode="contain" style={{ width: 200, height: 200 / shape }} />
        <Text kind="subheadline" color="textSoft" centred style={{ width: 220, marginTop: space.s }}>
          {promise}
        </Text>
      </DNASplashView>
    </View>
  )
}

// What the apps promise reads the same in every language.
const dna = {
  logo: require('../../../../assets/images/full-logo-colour.png'),
  name: 'Velmor',
  shape: 649 / 200,
  promise: 'Unlock the power in your DNA',
}
const care = {
  logo: require('../../../../assets/images/care-logo.png'),
  name: 'Velmor Care',
  shape: 1007 / 200,
  promise: 'PERSONALIZED VITAMINS FROM YOUR DNA',
}
