import { setWasmUrl } from '@lottiefiles/dotlottie-react'

// Else the player would fetch its core from a public address.
setWasmUrl(require('@lottiefiles/dotlottie-web/dist/dotlottie-player.wasm'))

export { default as LottieView } from 'lottie-react-native'
