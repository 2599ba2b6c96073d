import type { Satang } from '../../core/money'
import { anything, bool, type Field, type Infer, int, model, required, text, thaiDate } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

const satang: Field<Satang | null> = int

/** A consultation that can be bought without a subscription. */
export const carePreConsultPackageData = model({
  /** For people with a DNA kit, or for those without. */
  isVelmorDNAMember: bool,
  title: text,
  description: localized,
  price: satang,
  packageKey: text,
})
export type CarePreConsultPackageData = Infer<typeof carePreConsultPackageData>

/** Whether one is paid. Without an answer nobody may be asked to pay again. */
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
