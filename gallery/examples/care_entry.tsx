import { showSelectPlanModal } from '../../src/features/care/packages/select_plan_modal'
import { push } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

export const SelectPackage = () => <Opened by={() => push('/care-select-package')} />
export const SelectPackageAfterQuiz = () => <Opened by={() => push('/care-select-package', { from: '/care/quiz' })} />
export const QuizStart = () => <Opened by={() => push('/care/quiz-start')} />
export const QuizStartFromFeed = () => <Opened by={() => push('/care/quiz-start', { from: 'feed-page' })} />
export const QuizContinue = () => <Opened by={() => push('/care/quiz-continue', { from: 'switch-profile' })} />
export const TakeQuiz = () => <Opened by={() => push('/care/quiz-take-a-quiz')} />
export const NoDnaResult = () => <Opened by={() => push('/care/quiz-do-not-have-dna-page')} />
export const HaveDnaResult = () => <Opened by={() => push('/care/quiz-have-dna-result')} />
export const DnaResult = () => <Opened by={() => push('/care/quiz-show-dna-result-page')} />
export const PayConsultation = () => <Opened by={() => push('/care-consul-payment', { packageKey: 'PRE_CONSULT' })} />

export const Plans = () => <Opened by={openPlans} />
const openPlans = () =>
  showSelectPlanModal({
    carePackage: 'gold',
    plans: [plan(1, 3990), plan(3, 3590, 3990), { ...plan(6, 3390.5, 3990), price: null }, plan(12, 13_190, 13_990)],
    onSelected: () => {},
  })

function plan(cycle: number, pricePerCycle: number, listed = pricePerCycle) {
  const [price, listedPrice] = [pricePerCycle * cycle, listed * cycle]
  const flags = { recommendedFlag: cycle === 12, isMostPopular: cycle === 3, discountAds: null }
  const detail = { ...flags, listedPrice, listedPricePerCycle: listed, pricePerCycle }
  return { cycle, price, subscriptionPeriod: `${cycle} months from the first delivery`, detail }
}
