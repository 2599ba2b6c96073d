import type { ActivationValidatePackageDetail } from '../../api/care/voucher'

export interface RegisterPageArguments {
  readonly campaignId?: number | null
  readonly signUpMethod?: string | null
}

/** For a sign-up with a Care voucher. */
export interface RegisterPageArgument {
  readonly packageDetail: ActivationValidatePackageDetail
  /** Code of the voucher, without dashes. */
  readonly activationCode: string
}
