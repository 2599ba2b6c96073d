import { LottieAnimation } from './lottie_animation'

const drawings = {
  done: require('../../../assets/lotties/check-icon.json'),
  failed: require('../../../assets/lotties/error-icon.json'),
}

/** Shows how something has ended, above the words that say it. */
export function OutcomeSign({ outcome }: { readonly outcome: keyof typeof drawings }) {
  return <LottieAnimation source={drawings[outcome]} width={140} height={140} loop={false} />
}
