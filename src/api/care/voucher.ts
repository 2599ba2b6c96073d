import { carePackages } from '../../session/care_package'
import { enumByName, type Infer, int, model, text, thaiDate } from '../fields'
import { eachIfReadable } from '../readable_fields'

const activationValidatePackageDetail = model({
  packageName: enumByName(carePackages),
  /** Number of months. */
  cycleNo: int,
  cycleStartDate: thaiDate,
  cycleEndDate: thaiDate,
  ...eachIfReadable({ packageCycleId: int, price: int }),
})
export type ActivationValidatePackageDetail = Infer<typeof activationValidatePackageDetail>

const activationSalesChannels = ['SHOPEE', 'LAZADA', 'JD'] as const
export type ActivationSalesChannel = (typeof activationSalesChannels)[number]

export const activationValidateData = model({
  activationCodeDetail: model({
    salesChannel: enumByName(activationSalesChannels),
    ...eachIfReadable({ status: text }),
  }),
  packageDetail: activationValidatePackageDetail,
})
export type ActivationValidateData = Infer<typeof activationValidateData>

const activationDetail = model({ salesChannel: text, ...eachIfReadable({ status: text }) })
export type ActivationDetail = Infer<typeof activationDetail>

export const applyCodeData = model({
  activationDetail,
  packageDetail: activationValidatePackageDetail,
  careMemberId: int,
})
export type ApplyCodeData = Infer<typeof applyCodeData>
