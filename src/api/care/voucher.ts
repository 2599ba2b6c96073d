import { carePackages } from '../../session/care_package'
import { enumByName, type Infer, int, model, text, thaiDate } from '../fields'

/** What a voucher from a marketplace pays for. */
export const activationValidatePackageDetail = model({
  packageCycleId: int,
  packageName: enumByName(carePackages),
  /** How many monthly cycles. */
  cycleNo: int,
  price: int,
  cycleStartDate: thaiDate,
  cycleEndDate: thaiDate,
})
export type ActivationValidatePackageDetail = Infer<typeof activationValidatePackageDetail>

/** Where a voucher was bought, and what became of it. */
export const activationDetail = model({ salesChannel: text, status: text })
export type ActivationDetail = Infer<typeof activationDetail>
