import { textIn } from '../data/localized'
import { countryNames } from '../data/locations'
import { branches, type SavedAddress, savedAddresses } from '../data/shop_addresses'
import { RefusedCall } from '../replies'
import { newId, partOfWorld } from './parts'
import type { Buyer } from './shop_buyers'

/** Who collects an order at a branch. */
interface PickupContact {
  readonly fullName: string
  readonly email: string
  readonly phoneNumber: string
}

const kept = partOfWorld(() => ({
  /** By buyer. */
  addresses: new Map<Buyer['id'], readonly SavedAddress[]>(savedAddresses),
  /** Each belongs to the order for which it was written. */
  pickups: new Map<Buyer['id'], readonly SavedAddress[]>(),
}))

export function addressesOf({ id, language }: Buyer): readonly SavedAddress[] {
  return (kept.addresses.get(id) ?? []).map((saved) => {
    const name = countryNames[saved.country ?? '']
    return { ...saved, countryName: name ? textIn(language, name) : null }
  })
}

/** There is one default address at most. */
export function saveAddress(buyer: Buyer, address: SavedAddress): void {
  const others = addressesOf(buyer).map((saved) => (address.isDefault ? { ...saved, isDefault: false } : saved))
  const place = others.findIndex(({ id }) => id === address.id)
  kept.addresses.set(buyer.id, place < 0 ? [...others, address] : others.with(place, address))
}

export function deleteAddress(buyer: Buyer, deleted: number): void {
  kept.addresses.set(
    buyer.id,
    addressesOf(buyer).filter(({ id }) => id !== deleted),
  )
}

export const pickupsOf = ({ id }: Buyer): readonly SavedAddress[] => kept.pickups.get(id) ?? []

export function savePickup(buyer: Buyer, branchId: number, contact: PickupContact): SavedAddress {
  const branch = branches.find(({ pickupAddressId }) => pickupAddressId === branchId)
  if (!branch) throw new RefusedCall('PICKUP_ADDRESS_NOT_FOUND')
  const pickup = {
    id: newId(),
    // By its beginning the app finds the branch again.
    address: `${branch.addressName.TH}, ${branch.address.TH}`,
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
  kept.pickups.set(buyer.id, [...pickupsOf(buyer), pickup])
  return pickup
}

/** Where an order can go; undefined once the address is deleted. */
export const destinationWith = (buyer: Buyer, wanted: number | null): SavedAddress | undefined =>
  [...addressesOf(buyer), ...pickupsOf(buyer)].find(({ id }) => id === wanted)
