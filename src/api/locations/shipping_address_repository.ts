import { build } from '../../session/build_settings'
import { DioVelmorClient } from '../client'
import { type Reply, readReply } from '../reply'
import { type ShippingAddressData, shippingAddressData } from './thai_addresses'

/** Too large to be fetched for each form, and the same as long as the app runs. */
let places: Reply<ShippingAddressData | null> | undefined

export class ShippingAddressRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  /** Provinces, districts and zip codes of Thailand, for the address forms. */
  async getShippingAddress(): Promise<Reply<ShippingAddressData | null>> {
    if (places) return places
    const file = `${build().CDN_URL}/member/dist/json/address.json`
    const reply = await this.client.get(file).then(readReply(shippingAddressData))
    if (reply.isSuccess && reply.data) places = reply
    return reply
  }
}
