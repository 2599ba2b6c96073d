import type { ActivationValidatePackageDetail } from '../../api/care/voucher'

export interface RegisterPageArguments {
  readonly campaignId?: number | null
  readonly signUpMethod?: string | null
}

/** Arguments of the sign-up page for customers with a Care voucher. */
export interface RegisterPageArgument {
  readonly packageDetail: ActivationValidatePackageDetail
  /** Code of the voucher, without dashes. */
  readonly activationCode: string
}
