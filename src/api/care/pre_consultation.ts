import type { Satang } from '../../core/money'
import { anything, bool, type Field, type Infer, int, model, required, text, thaiDate } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

const satang: Field<Satang | null> = int

/** A doctor consultation for customers without a subscription. */
export const carePreConsultPackageData = model({
  /** True if the price is for customers with a DNA kit. */
  isVelmorDNAMember: bool,
  title: text,
  description: localized,
  price: satang,
  packageKey: text,
})
export type CarePreConsultPackageData = Infer<typeof carePreConsultPackageData>

/** Must stay `required`. If the app treated a missing status as "not paid", the customer could pay twice. */
export const carePreConsultPaymentStatusData = required(model({ status: bool }))

export const carePreConsultPackageChargeData = model({
  id: int,
  referenceId: text,
  total: satang,
  ...eachIfReadable({
    memberProfileId: int,
    memberId: int,
    paymentType: text,
    requestId: text,
    description: text,
    status: text,
    updatedAt: thaiDate,
    createdAt: thaiDate,
    failureMessage: anything,
  }),
})
export type CarePreConsultPackageChargeData = Infer<typeof carePreConsultPackageChargeData>
