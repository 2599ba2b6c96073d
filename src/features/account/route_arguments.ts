import type { ActivationValidatePackageDetail } from '../../api/care/voucher'

/** Arguments of `/register`, the usual sign-up page. Don't confuse them with `RegisterPageArgument`. */
export interface RegisterPageArguments {
  readonly campaignId?: number | null
  readonly signUpMethod?: string | null
}

/** Arguments of `/register-v2`, the sign-up page for customers with a Care voucher. */
export interface RegisterPageArgument {
  readonly packageDetail: ActivationValidatePackageDetail
  /** Code of the voucher, without dashes. */
  readonly activationCode: string
}
