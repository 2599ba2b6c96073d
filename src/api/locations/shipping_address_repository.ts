import { build } from '../../session/build_settings'
import { attempt } from '../../telemetry/error_log'
import { DioVelmorClient } from '../client'
import { type Reply, readReply } from '../reply'
import { type ShippingAddressData, shippingAddressData } from './thai_addresses'

/** All Thai addresses. The file is large, so the app downloads it only once. */
let download: Promise<Reply<ShippingAddressData | null>> | undefined

export class ShippingAddressRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  async getShippingAddress(): Promise<Reply<ShippingAddressData | null>> {
    const file = `${build().CDN_URL}/member/dist/json/address.json`
    download ??= this.client.get(file, { isSlow: true }).then(readReply(shippingAddressData))
    try {
      const reply = await download
      if (!reply.isSuccess || !reply.data) download = undefined
      return reply
    } catch (error) {
      download = undefined
      throw error
    }
  }
}

export function preloadThaiAddresses(): void {
  void attempt(() => new ShippingAddressRepository().getShippingAddress())
}
