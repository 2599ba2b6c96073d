import type { Emit } from '../../core/bloc'
import { accepted, type FailureReason, load, withStatusField } from '../load_and_send'
import type { ApiStatus } from '../reply'
import { ShippingAddressRepository } from './shipping_address_repository'
import type { ShippingAddressData } from './thai_addresses'

/** State of an address form. The other fields can be used while the places are loading. */
export type PlacesState = {
  /** All provinces, districts and subdistricts of Thailand. */
  readonly addressInfo: ShippingAddressData | null
  readonly placesStatus: ApiStatus
  readonly placesFailure: FailureReason
}

export const noPlaces: PlacesState = { addressInfo: null, placesStatus: 'initial', placesFailure: '' }

/** Loads the places. `identify` finds the saved address among them. */
export function loadPlaces<State extends PlacesState>(
  emit: Emit<State>,
  identify: (places: ShippingAddressData) => Partial<State>,
  repository = new ShippingAddressRepository(),
): Promise<void> {
  return load(withStatusField('placesStatus', emit, 'placesFailure'), async () => {
    const addressInfo = accepted(await repository.getShippingAddress())
    if (!addressInfo) throw new Error('The list of places is missing')
    return { ...identify(addressInfo), addressInfo } as Partial<State>
  })
}
