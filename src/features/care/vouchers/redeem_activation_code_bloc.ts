import { CareRepository } from '../../../api/care/care_repository'
import type { CarePackageData } from '../../../api/care/package_catalog'
import { RedeemCodeRepository } from '../../../api/care/redeem_code_repository'
import type { ActivationSalesChannel, ActivationValidatePackageDetail } from '../../../api/care/voucher'
import { accepted, type FailureReason, load, Refusal } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'

export class RedeemActivationCodeChanged extends EventOf<RedeemActivationCodeBloc, { activationCode: string }> {}
export class RedeemActivationCodeApplied extends EventOf<RedeemActivationCodeBloc> {}

/** Error codes from the server for which the app has a text. */
const refusals = ['CODE_NOT_FOUND', 'CODE_ALREADY_USED', 'CODE_EXPIRED'] as const
type ErrorKey = 'emptyCodeError' | 'somethingWentWrong' | `error.${(typeof refusals)[number] | 'other'}`

export interface Voucher {
  readonly packageDetail: ActivationValidatePackageDetail
  /** Number of months that the voucher covers. */
  readonly cycle: number
  readonly salesChannel: ActivationSalesChannel | null
  /** Null for guests, who have to sign up first. */
  readonly packageData: CarePackageData | null
}

export interface RedeemActivationCodeState {
  readonly status: ApiStatus
  readonly activationCode: string
  /** Last part of the translation key for the error message. */
  readonly errorKey: ErrorKey | null
  readonly errorMessage: FailureReason
  readonly voucher: Voucher | null
}

/** Checks a voucher code. The checkout redeems the voucher later. */
export class RedeemActivationCodeBloc extends Bloc<RedeemActivationCodeState> {
  constructor(
    private readonly vouchers = new RedeemCodeRepository(),
    private readonly care = new CareRepository(),
  ) {
    super({
      status: 'initial',
      activationCode: '',
      errorKey: null,
      errorMessage: '',
      voucher: null,
    })
    this.on(RedeemActivationCodeChanged, ({ activationCode }, emit) => emit({ activationCode }))
    this.on(RedeemActivationCodeApplied, this.onRedeemActivationCodeApplied, 'droppable')
  }

  private onRedeemActivationCodeApplied(_: RedeemActivationCodeApplied, emit: Emit<RedeemActivationCodeState>) {
    const code = this.state.activationCode.replaceAll('-', '')
    if (!code) return emit({ status: 'failure', errorKey: 'emptyCodeError' })
    return load(
      emit,
      async () => {
        await wait(700)
        return { voucher: await this.findVoucher(code) }
      },
      (error) => ({ errorKey: errorKeyOf(error) }),
    )
  }

  private async findVoucher(code: string): Promise<Voucher> {
    const found = accepted(await this.vouchers.validateActivationCode(code))
    const { packageDetail, activationCodeDetail } = found ?? {}
    const { packageName, cycleNo } = packageDetail ?? {}
    if (!packageDetail || !packageName || !cycleNo)
      throw new Error('The response does not contain the package of the voucher')
    const salesChannel = activationCodeDetail?.salesChannel ?? null
    const voucher = { packageDetail, cycle: cycleNo, salesChannel, packageData: null }
    if (userRepository.token === null) return voucher

    const packages = await this.care.getCarePackagesPublic()
    const packageData = packages.data.find(({ name }) => name === packageName)
    if (!packageData) throw new Error('The package of the voucher is not for sale')
    return { ...voucher, packageData }
  }
}

function errorKeyOf(error: unknown): ErrorKey {
  if (!(error instanceof Refusal)) return 'somethingWentWrong'
  return `error.${refusals.find((code) => code === error.code) ?? 'other'}`
}
