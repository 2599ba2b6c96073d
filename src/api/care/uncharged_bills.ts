import * as v from 'valibot'
import { JsonStore } from '../../session/json_store'
import { asRefusal } from '../load_and_send'
import { isFinalRefusal } from '../lost_response'
import type { CareBillingData } from './billing'

/**
 * When a member saves a card, the server changes unpaid QR bills to card bills, but does not charge the card. In its
 * responses, they look like bills with a pending card payment. So the app stores the IDs of these bills.
 */
export const unchargedBills = new JsonStore('uncharged_bills', v.object({ ids: v.fallback(v.array(v.number()), []) }))

/** Call this before the member saves a card. */
export async function markUncharged(bills: readonly (CareBillingData | null | undefined)[]): Promise<void> {
  const open = bills.filter((bill) => bill?.paymentType === 'qrCode' && bill.billingStatus === 'PENDING')
  const ids = open.flatMap((bill) => bill?.billingId ?? [])
  if (ids.length > 0) await unchargedBills.update({ ids: [...unchargedBills.values.ids, ...ids] })
}

/** Pays a bill by card. If the server refuses the payment, the bill stays uncharged. */
export async function chargeBill<Response>(billingId: number, charge: () => Promise<Response>): Promise<Response> {
  const { ids } = unchargedBills.values
  // Store this before the request, because the response can be lost.
  await unchargedBills.update({ ids: ids.filter((id) => id !== billingId) })
  try {
    return await charge()
  } catch (error) {
    if (isFinalRefusal(asRefusal(error))) await unchargedBills.update({ ids })
    throw error
  }
}

/** True if the bank has not confirmed the card payment yet. */
export const isCardPaymentPending = (bill: CareBillingData): boolean =>
  bill.billingStatus === 'PENDING' && bill.paymentType === 'creditCard' && !isUncharged(bill)

export const isUncharged = ({ billingId }: CareBillingData): boolean =>
  billingId !== null && unchargedBills.values.ids.includes(billingId)
