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
/** The words and pictures with which the scan of menus introduces itself. Colours are numbers in text form. */
export type VelmorScanPrivacyData = Infer<typeof velmorScanPrivacyData>

interface PaymentDetail {
  /** Null: the saved card pays. */
  readonly cardToken: string | null
  /** The card pays the next time, too. */
  readonly shouldSaveCreditCard: boolean
  readonly paymentInfo: { readonly email: string | null; readonly firstName: string; readonly lastName: string }
}

/** The calls of the scan of menus. */
export class VelmorScanRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getVelmorScanPrivacy(): Promise<Reply<VelmorScanPrivacyData | null>> {
    return this.client.get('ai/food-suggest/privacy').then(readReply(velmorScanPrivacyData))
  }

  /** How many scans the profile has left. */
  getCreditBalance(): Promise<Reply<{ readonly balance: number | null } | null>> {
    return this.client.get('ai/food-suggest/credit-balance').then(readReply(model({ balance: int })))
  }

  /** With the code "NO_PACKAGE" where there is none. */
  getCurrentPackage(): Promise<Reply<VelmorScanCurrentPackage | null>> {
    return this.client.get('ai/food-suggest/current-package').then(readReply(velmorScanCurrentPackage))
  }

  getPackages(): Promise<Reply<readonly VelmorScanPackage[]>> {
    return this.client.get('ai/food-suggest/packages').then(readReply(listOf(velmorScanPackage)))
  }

  /** Has the photo of a menu read. The job that does it takes a while. */
  async velmorScanProcess(photo: LocalFile, signal?: AbortSignal): Promise<Reply<ScanJob | null>> {
    return this.client
      .post('ai/food-suggest/process', await photoForm(photo), { isSlow: true, signal })
      .then(readReply(scanJob))
  }

  getScanResult(jobId: number): Promise<Reply<ScanJob | null>> {
    const query = { language: userRepository.locale }
    return this.client.post('ai/food-suggest/result', { jobId }, { query }).then(readReply(scanJob))
  }

  /** The packages that were bought, the newest first. */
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
