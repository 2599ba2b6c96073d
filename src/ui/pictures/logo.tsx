import { Image, useWindowDimensions, View } from 'react-native'
import { AppConfig, type AppName } from '../../session/build_settings'

const logos = {
  dna: { picture: require('../../../assets/images/full-logo-colour.png'), name: 'Velmor', shape: 649 / 200 },
  care: { picture: require('../../../assets/images/care-logo.png'), name: 'Velmor Care', shape: 1007 / 200 },
}

interface LogoProps {
  readonly app: AppName
  /** Without it, as high as in the bars of all pages. */
  readonly height?: number
}

/** The name of one of the two apps, as it is written. */
export function Logo({ app, height = 26 }: LogoProps) {
  const { picture, name, shape } = logos[app]
  return <Image source={picture} alt={name} resizeMode="contain" style={{ width: height * shape, height }} />
}

/** The name of the app that this is, for the left end of a bar. On narrow phones, a title beside it needs its place. */
export function AppLogoWidget({ isBesideTitle = false }: { readonly isBesideTitle?: boolean }) {
  const { width } = useWindowDimensions()
  if (isBesideTitle && width < 360) return null
  return (
    <View style={{ marginLeft: 12, alignSelf: 'flex-start' }}>
      <Logo app={AppConfig.appName} />
    </View>
  )
}
