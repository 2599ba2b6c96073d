import { setWasmUrl } from '@lottiefiles/dotlottie-react'

// By default, the player downloads this file from a public CDN.
setWasmUrl(require('@lottiefiles/dotlottie-web/dist/dotlottie-player.wasm'))

export { default as LottieView } from 'lottie-react-native'
