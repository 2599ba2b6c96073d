import { DioVelmorClient } from '../client'
import { type Reply, readReply } from '../reply'
import { type CareRecipient, recipientBody } from './shipping'
import { type ActivationValidateData, type ApplyCodeData, activationValidateData, applyCodeData } from './voucher'

/** Vouchers for Care that were bought on a marketplace. Their codes travel without dashes. */
export class RedeemCodeRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  /** What the voucher is good for; it stays unused. */
  validateActivationCode(activationCode: string): Promise<Reply<ActivationValidateData | null>> {
    return this.client.post('care/activation/validate', { activationCode }).then(readReply(activationValidateData))
  }

  /** Uses the voucher up, for this person. */
  applyActivationCode(activationCode: string, recipient: CareRecipient): Promise<Reply<ApplyCodeData | null>> {
    const body = { activationCode, profileId: recipient.profileId, careMemberInfo: recipientBody(recipient) }
    return this.client.post('care/activation/apply', body, { isSlow: true }).then(readReply(applyCodeData))
  }
}
