import { push } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

export const ForOther = () => <Opened by={() => push('/register-kit', { selectUsing: 'other' })} />
export const ForMember = () => <Opened by={() => push('/register-kit')} />
export const Registered = () => (
  <Opened by={() => push('/register-kit-success', { isMainKit: true, packageId: 2, packageName: 'Premium' })} />
)
export const RegisteredForOther = () => <Opened by={() => push('/register-kit-success', { packageId: 1 })} />
