import { Hono } from 'hono'
import * as v from 'valibot'
import { branches } from '../data/shop_addresses'
import { bodyOf, RefusedCall, success } from '../replies'
import { callerOf } from '../world/accounts'
import { newId } from '../world/resettable_state'
import { addressesOf, deleteAddress, pickupsOf, saveAddress, savePickup } from '../world/shop_addresses'
import { type Buyer, buyerWithProfile } from '../world/shop_buyers'

const profileId = v.nullable(v.number())
const part = v.nullable(v.string())
const givenAddress = v.strictObject({
  id: v.null(),
  address: part,
  subDistrict: part,
  district: part,
  province: part,
  zipCode: part,
  email: part,
  fullName: part,
  phoneNumber: part,
  country: part,
  countryName: v.null(),
  isDefault: v.nullable(v.boolean()),
  addressType: v.null(),
})
const pickup = v.strictObject({
  profileId: v.number(),
  fullname: v.string(),
  email: v.string(),
  phoneNumber: v.string(),
  pickupAddressId: v.number(),
})

export const calls = new Hono()
  .basePath('/api/marketplace/shipping')
  .post('/getShippingAddress', async (c) => {
    const body = await bodyOf(c, v.object({ profileId }))
    const buyer = buyerWithProfile(c, body.profileId)
    return success(c, [...addressesOf(buyer), ...pickupsOf(buyer)])
  })
  .post('/createShippingAddress', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, shippingAddress: givenAddress }))
    const id = newId()
    saveAddress(buyerWithProfile(c, body.profileId), { ...body.shippingAddress, id })
    return success(c, { id })
  })
  .post('/updateShippingAddress', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, shippingId: v.number(), shippingAddress: givenAddress }))
    const buyer = buyerWithProfile(c, body.profileId)
    const id = existingId(buyer, body.shippingId)
    saveAddress(buyer, { ...body.shippingAddress, id })
    return success(c, { id })
  })
  .post('/deleteShippingAddress', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, shippingId: v.number() }))
    const buyer = buyerWithProfile(c, body.profileId)
    deleteAddress(buyer, existingId(buyer, body.shippingId))
    return success(c)
  })
  .get('/getPickupAddress', (c) => {
    callerOf(c)
    return success(c, branches)
  })
  .post('/createPickupAddress', async (c) => {
    const { profileId, fullname, pickupAddressId, ...contact } = await bodyOf(c, pickup)
    // Guests send 0.
    const buyer = buyerWithProfile(c, profileId || null)
    const { country, countryName, ...saved } = savePickup(buyer, pickupAddressId, { fullName: fullname, ...contact })
    return success(c, { ...saved, profileId: buyer.profileId, guestToken: buyer.guestToken })
  })

function existingId(buyer: Buyer, id: number): number {
  if (addressesOf(buyer).some((saved) => saved.id === id)) return id
  throw new RefusedCall('ADDRESS_NOT_FOUND')
}
