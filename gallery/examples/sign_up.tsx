import { push, type Routes } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

export const Register = () => <Opened by={() => push('/register')} />
export const RegisterSuccess = () => <Opened by={() => push('/register-success')} />
export const ChangeLanguage = () => <Opened by={() => push('/change-language')} />
export const RegionAndLanguage = () => <Opened by={() => push('/change-region-and-language')} />

const voucher: Routes['/register-v2'] = {
  packageDetail: {
    packageCycleId: null,
    price: null,
    packageName: 'gold',
    cycleNo: 3,
    cycleStartDate: { moment: Date.UTC(2027, 0, 5), clock: 'thai' },
    cycleEndDate: { moment: Date.UTC(2027, 3, 5), clock: 'thai' },
  },
  activationCode: 'GOLD3MONTHS',
}
export const VoucherSignUp = () => <Opened by={() => push('/register-v2', voucher)} />
export const CareQuizTeaser = () => <Opened by={() => push('/dna_quiz_get_start_page')} />
