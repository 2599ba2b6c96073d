import { LottieAnimation } from './lottie_animation'

const drawings = {
  done: require('../../../assets/lotties/check-icon.json'),
  failed: require('../../../assets/lotties/error-icon.json'),
}

export function OutcomeAnimation({ outcome }: { readonly outcome: keyof typeof drawings }) {
  return <LottieAnimation source={drawings[outcome]} width={140} height={140} loop={false} />
}
