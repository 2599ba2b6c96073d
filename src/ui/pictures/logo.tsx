import { Image, useWindowDimensions, View } from 'react-native'
import { AppConfig, type AppName } from '../../session/build_settings'

const logos = {
  dna: { picture: require('../../../assets/images/full-logo-color.png'), name: 'Velmor', aspectRatio: 649 / 200 },
  care: { picture: require('../../../assets/images/care-logo.png'), name: 'Velmor Care', aspectRatio: 1007 / 200 },
}

interface LogoProps {
  readonly app: AppName
  readonly height?: number
}

export function Logo({ app, height = 26 }: LogoProps) {
  const { picture, name, aspectRatio } = logos[app]
  return <Image source={picture} alt={name} resizeMode="contain" style={{ width: height * aspectRatio, height }} />
}

export function AppLogoWidget({ isBesideTitle = false }: { readonly isBesideTitle?: boolean }) {
  const { width } = useWindowDimensions()
  if (isBesideTitle && width < 380) return null
  return (
    <View style={{ marginLeft: 12, alignSelf: 'flex-start' }}>
      <Logo app={AppConfig.appName} />
    </View>
  )
}
