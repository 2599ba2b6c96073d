import type { LocalFile } from '../../platform/file_upload'
import { userRepository } from '../../session/user_repository'
import { DioVelmorClient } from '../client'
import { type Infer, int, listOf, model, text } from '../fields'
import { photoForm } from '../photo_form'
import { type Reply, readReply } from '../reply'
import { type ScanJob, scanJob } from './scan_dish'
import {
  type VelmorScanBuyPackage,
  type VelmorScanCurrentPackage,
  type VelmorScanHistory,
  type VelmorScanPackage,
  velmorScanBuyPackage,
  velmorScanCurrentPackage,
  velmorScanHistory,
  velmorScanPackage,
} from './scan_package'

export const velmorScanPrivacyData = model({
  velmorScanIcon: text,
  privacyImage: text,
  privacyTitle: text,
  privacyTitleColor: text,
  privacyContent: text,
  welcomeImage: text,
  welcomeTitle: text,
  welcomeTitleColor: text,
  welcomeContent: text,
})
/** Contents of the privacy notice and the welcome dialog. Colors are strings such as "0xFF0B6E69". */
export type VelmorScanPrivacyData = Infer<typeof velmorScanPrivacyData>

interface PaymentDetail {
  /** If null, the server charges the saved card. */
  readonly cardToken: string | null
  readonly shouldSaveCreditCard: boolean
  readonly paymentInfo: { readonly email: string | null; readonly firstName: string; readonly lastName: string }
}

export class VelmorScanRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getVelmorScanPrivacy(): Promise<Reply<VelmorScanPrivacyData | null>> {
    return this.client.get('ai/food-suggest/privacy').then(readReply(velmorScanPrivacyData))
  }

  /** `balance` is the number of remaining scans. */
  getCreditBalance(): Promise<Reply<{ readonly balance: number | null } | null>> {
    return this.client.get('ai/food-suggest/credit-balance').then(readReply(model({ balance: int })))
  }

  /** The reply has the code "NO_PACKAGE" if the user has no package. */
  getCurrentPackage(): Promise<Reply<VelmorScanCurrentPackage | null>> {
    return this.client.get('ai/food-suggest/current-package').then(readReply(velmorScanCurrentPackage))
  }

  getPackages(): Promise<Reply<readonly VelmorScanPackage[]>> {
    return this.client.get('ai/food-suggest/packages').then(readReply(listOf(velmorScanPackage)))
  }

  /** Uploads a photo of a menu. `getScanResult` returns the result. */
  async velmorScanProcess(photo: LocalFile, signal?: AbortSignal): Promise<Reply<ScanJob | null>> {
    return this.client
      .post('ai/food-suggest/process', await photoForm(photo), { isSlow: true, signal })
      .then(readReply(scanJob))
  }

  getScanResult(jobId: number): Promise<Reply<ScanJob | null>> {
    const query = { language: userRepository.locale }
    return this.client.post('ai/food-suggest/result', { jobId }, { query }).then(readReply(scanJob))
  }

  /** Returns the purchased packages, newest first. */
  getVelmorScanHistory(): Promise<Reply<readonly VelmorScanHistory[]>> {
    return this.client.get('ai/food-suggest/payment/history').then(readReply(listOf(velmorScanHistory)))
  }

  velmorScanBuyPackage(packageKey: string, detail: PaymentDetail): Promise<Reply<VelmorScanBuyPackage | null>> {
    const paymentDetail = { ...detail, useDefaultCard: detail.cardToken === null ? true : null }
    const body = { packageKey, paymentMethod: 'CREDIT_CARD', paymentDetail }
    return this.client
      .post('velmor-subscription/package/subscribe', body, { isSlow: true })
      .then(readReply(velmorScanBuyPackage))
  }
}
