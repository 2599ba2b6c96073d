import { LottieAnimation } from './lottie_animation'

const drawings = {
  done: require('../../../assets/lotties/check-icon.json'),
  failed: require('../../../assets/lotties/error-icon.json'),
}

/** Short animation of a check mark or an error sign, for dialogs that report a result. */
export function OutcomeSign({ outcome }: { readonly outcome: keyof typeof drawings }) {
  return <LottieAnimation source={drawings[outcome]} width={140} height={140} loop={false} />
}
