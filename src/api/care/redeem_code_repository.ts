import { DioVelmorClient } from '../client'
import { type Reply, readReply } from '../reply'
import { type CareRecipient, recipientBody } from './shipping'
import { type ActivationValidateData, type ApplyCodeData, activationValidateData, applyCodeData } from './voucher'

/** Remove the dashes from a voucher code before you send it. */
export class RedeemCodeRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  /** Returns the package that the voucher pays for. Does not redeem the voucher. */
  validateActivationCode(activationCode: string): Promise<Reply<ActivationValidateData | null>> {
    return this.client.post('care/activation/validate', { activationCode }).then(readReply(activationValidateData))
  }

  applyActivationCode(activationCode: string, recipient: CareRecipient): Promise<Reply<ApplyCodeData | null>> {
    const body = { activationCode, profileId: recipient.profileId, careMemberInfo: recipientBody(recipient) }
    return this.client.post('care/activation/apply', body, { isSlow: true }).then(readReply(applyCodeData))
  }
}
