import { Image, View } from 'react-native'
import { AppConfig, type AppName } from '../../session/build_settings'
import { space } from '../theme'

const logos = {
  dna: { picture: require('../../../assets/images/full-logo-colour.png'), name: 'Velmor', shape: 649 / 200 },
  care: { picture: require('../../../assets/images/care-logo.png'), name: 'Velmor Care', shape: 1007 / 200 },
}

/** The name of one of the two apps, as it is written. */
export function Logo({ app, height }: { readonly app: AppName; readonly height: number }) {
  const { picture, name, shape } = logos[app]
  return <Image source={picture} alt={name} resizeMode="contain" style={{ width: height * shape, height }} />
}

/** The name of the app that this is, for the left end of a bar. */
export function AppLogoWidget() {
  return (
    <View style={{ marginLeft: space.m, alignSelf: 'flex-start' }}>
      <Logo app={AppConfig.appName} height={32} />
    </View>
  )
}
