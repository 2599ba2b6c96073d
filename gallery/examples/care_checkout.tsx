import { CareRepository } from '../../src/api/care/care_repository'
import type { CareSubscriptionPageArguments } from '../../src/features/care/route_arguments'
import { userRepository } from '../../src/session/user_repository'
import { push } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

export const Purchase = () => <Opened by={() => open()} />
export const Voucher = () => <Opened by={() => open({ activationCode: 'LZDA3SLVVLMR2025' })} />
export const Prepared = () => <Opened by={openPrepared} />

const openPrepared = () =>
  open({ selectedProfileId: userRepository.profileId, forceCheckout: true, discountCode: 'WELCOME10', address })

/** Three months of Silver. */
async function open(more: Partial<CareSubscriptionPageArguments> = {}): Promise<void> {
  const { data: packages } = await new CareRepository().getCarePackagesPublic()
  const selectedPackage = packages.find(({ name }) => name === 'silver')
  if (selectedPackage) await push('/care-subscription', { selectedPackage, selectedCycle: 3, ...more })
}

const address = {
  address: '25 Sukhumvit 39',
  subDistrict: 'Khlong Tan Nuea',
  district: 'Watthana',
  province: 'Bangkok',
  zipCode: '10110',
  country: 'thai',
  phone: '0823344556',
}
