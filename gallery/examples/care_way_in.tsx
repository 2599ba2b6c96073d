import { push, replaceAll } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

export const SelectPackage = () => <Opened by={() => push('/care-select-package')} />
export const SelectPackageAfterQuiz = () => (
  <Opened by={() => replaceAll('/care-select-package', { from: '/care/quiz' })} />
)
