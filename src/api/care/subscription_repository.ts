import { type CarePackage, carePackageNameText, type PaymentType, paymentTypes } from '../../session/care_package'
import { DioVelmorClient } from '../client'
import { listOf } from '../fields'
import { path } from '../path'
import { type Reply, readOutcome, readReply } from '../reply'
import {
  type CareBillingData,
  type CareChargeData,
  type CareRenewData,
  careBillingData,
  careChargeData,
  careRenewData,
} from './billing'
import { type CareSubscriptionHistoryData, careSubscriptionHistoryData } from './history'
import {
  type CareCouponValidateData,
  type CareSubscriptionUpgradeData,
  careCouponValidateData,
  careSubscriptionUpgradeData,
} from './purchase'
import { type CareRecipient, type CareShippingAddress, recipientBody, shippingBody } from './shipping'
import { type CareSubscriptionData, careSubscriptionData } from './subscription'

export interface CareOrder extends CareRecipient {
  readonly carePackage: CarePackage | null
  /** Number of months per payment. */
  readonly cycle: number
  readonly couponCode: string | null
}

export interface NewCareSubscription extends CareOrder {
  readonly firstName: string
  readonly lastName: string
  readonly email: string
  readonly paymentType: PaymentType
  /** Not needed for QR payments. */
  readonly cardToken?: string | null
  readonly totalAmount: number
}

export class CareSubscriptionRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getSubscription(careMemberId: number): Promise<Reply<CareSubscriptionData | null>> {
    return this.client.get(path`care/subscriptions/${careMemberId}`).then(readReply(careSubscriptionData))
  }

  register(order: NewCareSubscription): Promise<Reply<CareSubscriptionData | null>> {
    const { firstName, lastName, profileId, email, paymentType, cardToken, totalAmount } = order
    const body = {
      profileInfo: { firstName, lastName, profileId, email },
      userPayments: { paymentType: paymentTypes[paymentType], cardToken: cardToken ?? null, totalAmount },
      careMemberInfo: recipientBody(order),
      purchaseItem: toPurchaseItem(order),
      couponCode: order.couponCode,
    }
    return this.client.post('care/subscriptions/register', body, { isSlow: true }).then(readReply(careSubscriptionData))
  }

  /** Changes the package or the length of the subscription. Most changes start with the next billing period. */
  upgrade(careMemberId: number, order: CareOrder): Promise<Reply<CareSubscriptionUpgradeData | null>> {
    const body = {
      addressInfo: recipientBody(order),
      purchaseItem: toPurchaseItem(order),
      couponCode: order.couponCode,
    }
    return this.client
      .post(path`care/subscriptions/${careMemberId}/upgrade`, body)
      .then(readReply(careSubscriptionUpgradeData))
  }

  renewSubscription(careMemberId: number): Promise<Reply<CareRenewData | null>> {
    return this.client
      .post(path`care/subscriptions/${careMemberId}/renew`, undefined, { isSlow: true })
      .then(readReply(careRenewData))
  }

  cancelSubscription(careMemberId: number): Promise<Reply<null>> {
    return this.client.post(path`care/subscriptions/${careMemberId}/cancel`).then(readOutcome)
  }

  /** Charges a card, or creates a new QR code, depending on the bill. The default card is the saved card. */
  chargeSubscriptionBilling(
    billingId: number,
    { omiseToken = null, upgrade = null }: { omiseToken?: string | null; upgrade?: boolean | null } = {},
  ): Promise<Reply<CareChargeData | null>> {
    const body = { billingId, omiseToken, upgrade }
    return this.client.post('care/payments/charge', body, { isSlow: true }).then(readReply(careChargeData))
  }

  /** Returns the bill. `billingStatus` shows whether the customer has paid with the QR code. */
  checkQrBilling(billingId: number): Promise<Reply<CareBillingData | null>> {
    return this.client.post('care/payments/checkQrBilling', { billingId }).then(readReply(careBillingData))
  }

  getSuccessPayments(careMemberId: number): Promise<Reply<readonly CareBillingData[]>> {
    return this.client.post('care/payments/listSuccess', { careMemberId }).then(readReply(listOf(careBillingData)))
  }

  updateCreditCard(careMemberId: number, omiseToken: string): Promise<Reply<null>> {
    const body = { careMemberId, omiseToken }
    return this.client.post('care/payments/changetoken', body, { isSlow: true }).then(readOutcome)
  }

  /** Returns the price after all discounts. `couponCode` is optional. */
  validateCoupon(purchase: {
    couponCode: string | null
    carePackage: CarePackage | null
    cycle: number
    profileId: number
  }): Promise<Reply<CareCouponValidateData | null>> {
    const { couponCode, profileId } = purchase
    const body = { couponCode: couponCode || null, purchasePackage: toPurchaseItem(purchase), profileId }
    return this.client.post('care/coupons/validate', body).then(readReply(careCouponValidateData))
  }

  getSubscriptionHistory(
    careMemberId: number,
    { current }: { current: boolean },
  ): Promise<Reply<readonly CareSubscriptionHistoryData[]>> {
    const endpoint = path`care/subscriptions/${careMemberId}/history/${current ? 'current' : 'history'}`
    return this.client.get(endpoint).then(readReply(listOf(careSubscriptionHistoryData)))
  }

  updateShippingAddress(careMemberId: number, shippingAddress: CareShippingAddress): Promise<Reply<null>> {
    const body = { careMemberId, addressInfo: shippingBody(shippingAddress) }
    return this.client.post('care/subscriptions/changeAddress', body).then(readOutcome)
  }
}

function toPurchaseItem({ carePackage, cycle }: Pick<CareOrder, 'carePackage' | 'cycle'>) {
  return { packageName: carePackageNameText(carePackage), cycle }
}
