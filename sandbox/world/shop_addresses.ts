/*
 * Keeps two address lists for each buyer: saved addresses and pickups at a branch.
 * `destinationWith` searches both, while the functions that save or delete work on one of them.
 * Lists aren't changed in place; each change stores a new list, which leaves the imported sample
 * lists as they are.
 */
import { textIn } from '../data/localized'
import { countryNames } from '../data/locations'
import { addressesByProfile, addressOfBranch, branches, type SavedAddress } from '../data/shop_addresses'
import { RefusedCall } from '../replies'
import { newId, resettableState } from './resettable_state'
import type { Buyer } from './shop_buyers'

interface PickupContact {
  readonly fullName: string
  readonly email: string
  readonly phoneNumber: string
}

const state = resettableState(() => ({
  addressesByBuyer: new Map<Buyer['id'], readonly SavedAddress[]>(addressesByProfile),
  /** For orders that buyers pick up at a branch. */
  pickupsByBuyer: new Map<Buyer['id'], readonly SavedAddress[]>(),
}))

/**
 * The country name is looked up at each read, in the language of this buyer, so a stored
 * `countryName` has no effect.
 */
export function addressesOf({ id, language }: Buyer): readonly SavedAddress[] {
  return (state.addressesByBuyer.get(id) ?? []).map((saved) => {
    const name = countryNames[saved.country ?? '']
    return { ...saved, countryName: name ? textIn(language, name) : null }
  })
}

export function saveAddress(buyer: Buyer, address: SavedAddress): void {
  // A new default address takes the mark from the others, so that two defaults don't arise.
  const addresses = addressesOf(buyer).map((saved) => (address.isDefault ? { ...saved, isDefault: false } : saved))
  // A known ID replaces the address at its place; a new one is added at the end.
  const index = addresses.findIndex(({ id }) => id === address.id)
  state.addressesByBuyer.set(buyer.id, index < 0 ? [...addresses, address] : addresses.with(index, address))
}

export function deleteAddress(buyer: Buyer, addressId: number): void {
  state.addressesByBuyer.set(
    buyer.id,
    addressesOf(buyer).filter(({ id }) => id !== addressId),
  )
}

export const pickupsOf = ({ id }: Buyer): readonly SavedAddress[] => state.pickupsByBuyer.get(id) ?? []

/**
 * `branchId` is compared with the `pickupAddressId` of a branch. Each call adds a pickup with a
 * new ID, even for the same branch and contact.
 */
export function savePickup(buyer: Buyer, branchId: number, contact: PickupContact): SavedAddress {
  const branch = branches.find(({ pickupAddressId }) => pickupAddressId === branchId)
  if (!branch) throw new RefusedCall('PICKUP_ADDRESS_NOT_FOUND')
  const pickup = {
    id: newId(),
    address: addressOfBranch(branch),
    subDistrict: null,
    district: null,
    province: null,
    zipCode: null,
    ...contact,
    country: branch.country,
    countryName: null,
    isDefault: false,
    addressType: 'user-in-store-pickup',
  }
  state.pickupsByBuyer.set(buyer.id, [...pickupsOf(buyer), pickup])
  return pickup
}

export const destinationWith = (buyer: Buyer, addressId: number | null): SavedAddress | undefined =>
  [...addressesOf(buyer), ...pickupsOf(buyer)].find(({ id }) => id === addressId)
