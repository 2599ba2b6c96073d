import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import { countries } from '../data/locations'
import { branches, type SavedAddress, savedAddresses } from '../data/shop_addresses'
import { bodyOf, RefusedCall, success } from '../replies'
import { callerOf } from '../world/accounts'
import { newId, partOfWorld } from '../world/parts'
import { ownProfile } from '../world/profiles'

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

const shop = partOfWorld(() => ({
  /** By the id of the profile, or that of the guest. */
  addresses: new Map<number | string, readonly SavedAddress[]>(savedAddresses),
}))

/** Where the orders of the shop go: to saved addresses, or to a branch where they are collected. */
export const calls = new Hono()
  .basePath('/api/marketplace/shipping')
  .post('/getShippingAddress', async (c) => {
    const body = await bodyOf(c, v.object({ profileId }))
    return success(c, addressesOf(ownerIn(c, body.profileId)))
  })
  .post('/createShippingAddress', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, shippingAddress: givenAddress }))
    const id = newId()
    save(ownerIn(c, body.profileId), id, body.shippingAddress)
    return success(c, { id })
  })
  .post('/updateShippingAddress', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, shippingId: v.number(), shippingAddress: givenAddress }))
    const owner = ownerIn(c, body.profileId)
    save(owner, existingId(owner, body.shippingId), body.shippingAddress)
    return success(c, { id: body.shippingId })
  })
  .post('/deleteShippingAddress', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, shippingId: v.number() }))
    const owner = ownerIn(c, body.profileId)
    const deleted = existingId(owner, body.shippingId)
    shop.addresses.set(
      owner,
      addressesOf(owner).filter(({ id }) => id !== deleted),
    )
    return success(c)
  })
  .get('/getPickupAddress', (c) => {
    callerOf(c)
    return success(c, branches)
  })
  .post('/createPickupAddress', async (c) => {
    const { profileId, fullname, email, phoneNumber, pickupAddressId } = await bodyOf(c, pickup)
    const caller = callerOf(c)
    const branch = branches.find((one) => one.pickupAddressId === pickupAddressId)
    if (!branch) throw new RefusedCall('PICKUP_ADDRESS_NOT_FOUND', 'This store hands out no orders any more.')
    return success(c, {
      id: newId(),
      profileId,
      guestToken: caller.kind === 'guest' ? caller.uuid : null,
      address: `${branch.addressName.TH}, ${branch.address.TH}`,
      subDistrict: null,
      district: null,
      province: null,
      zipCode: null,
      email,
      fullName: fullname,
      phoneNumber,
      isDefault: false,
      addressType: 'user-in-store-pickup',
    })
  })

/** Nobody reaches the addresses of another family, or of another guest. */
function ownerIn(c: Context, profileId: number | null): number | string {
  const caller = callerOf(c)
  return caller.kind === 'guest' ? caller.uuid : ownProfile(caller.member, profileId ?? 0).profileId
}

const addressesOf = (owner: number | string) => shop.addresses.get(owner) ?? []

function existingId(owner: number | string, id: number): number {
  if (addressesOf(owner).some((saved) => saved.id === id)) return id
  throw new RefusedCall('ADDRESS_NOT_FOUND', 'This address does not exist any more.')
}

/** There is one default address at most. */
function save(owner: number | string, id: number, given: v.InferOutput<typeof givenAddress>): void {
  const address = { ...given, id, countryName: countries[given.country ?? '']?.countryName ?? null }
  const others = addressesOf(owner).map((saved) => (given.isDefault ? { ...saved, isDefault: false } : saved))
  const place = others.findIndex((saved) => saved.id === id)
  shop.addresses.set(owner, place < 0 ? [...others, address] : others.with(place, address))
}
