import { userRepository } from '../../src/session/user_repository'
import { push, type Routes } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

export const SavedAddresses = () => <Opened by={openSaved} />
const openSaved = () => openInThailand({ selectedShippingAddressId: 801 })

export const Branches = () => <Opened by={openBranches} />
const openBranches = () =>
  openInThailand({
    selectedShippingAddressId: 9001,
    shippingAddress: {
      id: 9001,
      fullName: 'Napat Srisuwan',
      phoneNumber: '0812345678',
      email: 'napat@velmor.example',
      address: 'Velmor สาขาสยาม, ชั้น 4',
      country: 'TH',
      type: 'inStorePickup',
    },
  })

/** Only customers in Thailand can pick up their orders at a branch. */
function openInThailand(current: Routes['/marketplace/address-selection']) {
  userRepository.setRegion({ key: 'TH', currency: 'THB', countryCodes: ['TH'] })
  return push('/marketplace/address-selection', current)
}
