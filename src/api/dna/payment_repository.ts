import * as v from 'valibot'
import { DioVelmorClient } from '../client'
import { type Field, text } from '../fields'
import { type Reply, readReply } from '../reply'

/** "COMPLETED", "FAILED", "WAITING" or "UPGRADED"; the server says false where no upgrade was ever paid. */
const upgradeStatus: Field<string | null> = v.pipe(
  v.unknown(),
  v.transform((found) => (found === false ? null : found)),
  text,
)

/** The payment that makes the package of a DNA kit a premium one. */
export class PaymentRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getPaymentStatus(kitCode: string): Promise<Reply<string | null>> {
    const headers = { 'kit-code': kitCode }
    return this.client.get('payment/upgrade-package-status', { headers }).then(readReply(upgradeStatus))
  }

  /** The member has seen how the payment ended. */
  async updatePackageIsView(kitCode: string): Promise<void> {
    await this.client.get('payment/upgrade-package-isView', { headers: { 'kit-code': kitCode } })
  }
}
