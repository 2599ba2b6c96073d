import { push, replaceAll } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

export const SelectPackage = () => <Opened by={() => push('/care-select-package')} />
export const SelectPackageAfterQuiz = () => (
  <Opened by={() => replaceAll('/care-select-package', { from: '/care/quiz' })} />
)
export const QuizStart = () => <Opened by={() => push('/care/quiz-start')} />
export const QuizStartFromFeed = () => <Opened by={() => push('/care/quiz-start', { from: 'feed-page' })} />
export const QuizContinue = () => <Opened by={() => push('/care/quiz-continue', { from: 'switch-profile' })} />
export const TakeQuiz = () => <Opened by={() => push('/care/quiz-take-a-quiz')} />
export const NoDnaResult = () => <Opened by={() => push('/care/quiz-do-not-have-dna-page')} />
export const HaveDnaResult = () => <Opened by={() => push('/care/quiz-have-dna-result')} />
export const DnaResult = () => <Opened by={() => push('/care/quiz-show-dna-result-page')} />
export const PayConsultation = () => <Opened by={() => push('/care-consul-payment', { packageKey: 'PRE_CONSULT' })} />
