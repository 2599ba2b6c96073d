import type { CareBillingData } from '../../../api/care/billing'
import { CareRepository } from '../../../api/care/care_repository'
import type { CareMemberProfile } from '../../../api/care/registration'
import { shippingBody } from '../../../api/care/shipping'
import {
  type CareSubscriptionData,
  type CareSubscriptionMember,
  shippingAddressOf,
} from '../../../api/care/subscription'
import { CareSubscriptionRepository, type NewCareSubscription } from '../../../api/care/subscription_repository'
import { accepted, Refusal } from '../../../api/load_and_send'
import { findAfterAll } from '../../../api/lost_answer'
import type { Reply } from '../../../api/reply'
import { deepEqual } from '../../../core/deep_equal'
import { isCodeGood } from '../bill_payment/care_payment_bloc'

export interface BoughtSubscription {
  /** Null when the servers have the money, but no more to say. */
  readonly careMember: CareSubscriptionMember | null
  /** Paid, or to be paid by its QR code. */
  readonly bill: CareBillingData
  readonly isPaid: boolean
}

/** The servers have taken the order, but no money. */
export class NothingPaid extends Error {}

const purchases = new WeakMap<CareMemberProfile, SinglePurchase>()

/** The same one through the whole checkout, also when somebody else was chosen in between. */
export function purchaseFor(profile: CareMemberProfile): SinglePurchase {
  const purchase = purchases.get(profile) ?? new SinglePurchase(profile)
  purchases.set(profile, purchase)
  return purchase
}

/** Buys one subscription for one person, however often it is tried: each try looks first what became of the last. */
export class SinglePurchase {
  /** No answer came to the last try, so that it may have gone through. */
  isUnclear = false
  private careMemberId: number | null
  /** The last bill that was paid for this person before the first try; undefined until somebody has asked. */
  private paidBefore: number | null | undefined

  constructor(
    private readonly profile: Pick<CareMemberProfile, 'profileId' | 'careMemberId'>,
    private readonly subscriptions = new CareSubscriptionRepository(),
    private readonly care = new CareRepository(),
  ) {
    this.careMemberId = profile.careMemberId
  }

  async make(order: NewCareSubscription): Promise<BoughtSubscription> {
    const bought = (await this.find(order)) ?? (await this.register(order))
    this.isUnclear = false
    if (!bought) throw new NothingPaid('the order is there, but not the money')
    return bought
  }

  private async register(order: NewCareSubscription): Promise<BoughtSubscription | null> {
    this.isUnclear = true
    try {
      return this.resultOf(accepted(await this.subscriptions.register(order)), order)
    } catch (error) {
      this.isUnclear = !(error instanceof Refusal)
      const bought = await findAfterAll(error, () => this.find(order))
      if (bought) return bought
      throw error
    }
  }

  /** What an earlier try has brought; an open bill only when it is for just this order. */
  private async find(order: NewCareSubscription): Promise<BoughtSubscription | null> {
    const subscription = await this.loadSubscription()
    if (this.paidBefore === undefined) this.paidBefore = subscription?.successBilling?.billingId ?? null
    const bought = this.resultOf(subscription, order)
    return bought && (bought.isPaid || isOpenBillFor(order, bought)) ? bought : this.findPaidByCode(subscription)
  }

  /** A new order would put an end to the bill of a former one: has somebody just scanned its code? */
  private async findPaidByCode(subscription: CareSubscriptionData | null): Promise<BoughtSubscription | null> {
    const { careMember = null, currentBilling } = subscription ?? {}
    const { billingId = null, paymentType, billingStatus } = currentBilling ?? {}
    if (billingId === null || paymentType !== 'qrCode' || billingStatus !== 'PENDING') return null
    const bill = known(await this.subscriptions.checkQrBilling(billingId))
    return bill?.billingStatus === 'SUCCESS' ? { careMember, bill, isPaid: true } : null
  }

  private resultOf(subscription: CareSubscriptionData | null, order: NewCareSubscription): BoughtSubscription | null {
    const { careMember = null, successBilling, currentBilling } = subscription ?? {}
    const isPaid = successBilling != null && successBilling.billingId !== this.paidBefore
    if (isPaid) return { careMember, bill: successBilling, isPaid }
    return order.paymentType === 'qrCode' && currentBilling ? { careMember, bill: currentBilling, isPaid } : null
  }

  private async loadSubscription(): Promise<CareSubscriptionData | null> {
    if (this.careMemberId === null) {
      const profiles = known(await this.care.getCareMemberProfiles())
      const profile = profiles.find(({ profileId }) => profileId === this.profile.profileId)
      this.careMemberId = profile?.careMemberId ?? null
    }
    if (this.careMemberId === null) return null
    return known(await this.subscriptions.getSubscription(this.careMemberId))
  }
}

function isOpenBillFor(order: NewCareSubscription, { bill, careMember }: BoughtSubscription): boolean {
  const { carePackage, cycle, totalAmount, shippingAddress } = order
  return (
    careMember !== null &&
    bill.paymentType === 'qrCode' &&
    bill.billingStatus === 'PENDING' &&
    isCodeGood(bill) &&
    deepEqual([bill.packageName, bill.cycleNo, bill.totalAmount], [carePackage, cycle, totalAmount]) &&
    deepEqual(shippingBody(shippingAddressOf(careMember)), shippingBody(shippingAddress))
  )
}

/** Only the order itself can be refused. */
function known<T>({ isSuccess, data }: Reply<T>): T {
  if (!isSuccess) throw new Error('nobody knows what was bought before')
  return data
}
