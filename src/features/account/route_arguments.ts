import type { ActivationValidatePackageDetail } from '../../api/care/voucher'

export interface RegisterPageArguments {
  readonly campaignId?: number | null
  readonly signUpMethod?: string | null
}

/** A sign-up that begins with a Care voucher. */
export interface RegisterPageArgument {
  readonly packageDetail: ActivationValidatePackageDetail
  /** Without its dashes. */
  readonly activationCode: string
}
