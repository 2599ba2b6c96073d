import { Image } from 'react-native'

const logo = require('../../assets/images/care-logo.png')

/** The name of Velmor Care, for app bars. */
export function CareLogo({ height }: { readonly height: number }) {
  return <Image source={logo} alt="Velmor Care" resizeMode="contain" style={{ width: height * 5, height }} />
}
