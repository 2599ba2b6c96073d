import { fullAddress } from '../../../api/shop/address'
import type { CartData } from '../../../api/shop/cart'
import type { ShippingAddressModel } from '../route_arguments'

/** The server may not return the address that it has accepted. Then returns `current`. */
export function shippingAddressOf({ shippingAddress }: CartData, current: ShippingAddressModel): ShippingAddressModel {
  if (shippingAddress?.id == null && current.id != null) return current
  if (!shippingAddress) return {}
  const { id, fullName, phoneNumber, country, email, addressType } = shippingAddress
  const type = addressType === 'user-in-store-pickup' ? 'inStorePickup' : 'delivery'
  return { id, fullName, phoneNumber, country, email, type, address: fullAddress(shippingAddress) }
}

/** Compares the content, too, because customers can edit the address before they select it. */
export function isSameAddress(selected: ShippingAddressModel, current: ShippingAddressModel): boolean {
  const fields = ['id', 'address', 'fullName', 'phoneNumber', 'email'] as const
  return fields.every((name) => (selected[name] || null) === (current[name] || null))
}
