import { carePackages } from '../../session/care_package'
import { enumByName, type Infer, int, model, text, thaiDate } from '../fields'
import { eachIfReadable } from '../readable_fields'

/** What a voucher from a marketplace pays for. */
const activationValidatePackageDetail = model({
  packageName: enumByName(carePackages),
  /** How many monthly cycles. */
  cycleNo: int,
  cycleStartDate: thaiDate,
  cycleEndDate: thaiDate,
  ...eachIfReadable({ packageCycleId: int, price: int }),
})
export type ActivationValidatePackageDetail = Infer<typeof activationValidatePackageDetail>

/** The marketplaces that sell vouchers. */
const activationSalesChannels = ['SHOPEE', 'LAZADA', 'JD'] as const
export type ActivationSalesChannel = (typeof activationSalesChannels)[number]

/** What a voucher is good for, before it is used. */
export const activationValidateData = model({
  activationCodeDetail: model({
    salesChannel: enumByName(activationSalesChannels),
    ...eachIfReadable({ status: text }),
  }),
  packageDetail: activationValidatePackageDetail,
})
export type ActivationValidateData = Infer<typeof activationValidateData>

/** Where a voucher was bought, and what became of it. */
const activationDetail = model({ salesChannel: text, ...eachIfReadable({ status: text }) })
export type ActivationDetail = Infer<typeof activationDetail>

/** What a voucher has brought, and to whom. */
export const applyCodeData = model({
  activationDetail,
  packageDetail: activationValidatePackageDetail,
  careMemberId: int,
})
export type ApplyCodeData = Infer<typeof applyCodeData>
