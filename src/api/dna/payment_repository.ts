import * as v from 'valibot'
import { DioVelmorClient } from '../client'
import { type Field, text } from '../fields'
import { type Reply, readReply } from '../reply'

/**
 * Payment status of the kit's upgrade to premium:
 * - "COMPLETED" or "FAILED": the payment has ended, but the member has not seen the result yet.
 * - "WAITING": the payment has not been confirmed yet.
 * - "UPGRADED": the kit is premium, and the member knows this.
 * - null: there is no payment. The server sends false in this case.
 */
const upgradeStatus: Field<string | null> = v.pipe(
  v.unknown(),
  v.transform((value) => (value === false ? null : value)),
  text,
)

export class PaymentRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getPaymentStatus(kitCode: string): Promise<Reply<string | null>> {
    const headers = { 'kit-code': kitCode }
    return this.client.get('payment/upgrade-package-status', { headers }).then(readReply(upgradeStatus))
  }

  /** Tells the server that the member has seen the result of the payment. */
  async updatePackageIsView(kitCode: string): Promise<void> {
    await this.client.get('payment/upgrade-package-isView', { headers: { 'kit-code': kitCode } })
  }
}
