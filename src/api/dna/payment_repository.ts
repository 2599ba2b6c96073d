import * as v from 'valibot'
import { DioVelmorClient } from '../client'
import { type Field, text } from '../fields'
import { type Reply, readReply } from '../reply'

/**
 * Payment for the premium upgrade of a kit:
 * - "WAITING": the payment is not confirmed yet.
 * - "COMPLETED": the payment was successful.
 * - "FAILED": the payment has failed.
 * - "UPGRADED": the kit is already premium.
 * - null: there is no payment.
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
