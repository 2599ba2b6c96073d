/*
 * Keeps the coin history of members and derives balances from it. Coins come from invited friends
 * and orders, and go to rewards and orders. No balance is stored, so `coinsOf` adds up the records
 * each time and cannot drift from the history. The invitation texts are also built here.
 */
import type { Language } from '../../src/core/language'
import { localized, textIn } from '../data/localized'
import { coinsPerFriend, invitedFriends } from '../data/rewards'
import { newId, resettableState } from './resettable_state'

interface Spending {
  readonly transactionId: number
  readonly memberId: number
  readonly rewardId: number
  readonly coin: number
  readonly orderHash: string
  readonly createdAt: string
}

interface OrderCoins {
  readonly transactionId: number
  readonly memberId: number
  readonly type: 'EARNING' | 'SPENDING'
  readonly amount: number
  readonly orderHash: string
  readonly createdAt: string
}

/**
 * The lists are readonly, so adding a record replaces the whole list. An array that a caller
 * already holds does not change.
 */
const state = resettableState(() => ({
  spendings: [
    {
      transactionId: 71,
      memberId: 1001,
      rewardId: 801,
      coin: 300,
      orderHash: 'VR24-0871',
      createdAt: '2024-12-20T05:20:00.000Z',
    },
  ] as readonly Spending[],
  orderCoins: [] as readonly OrderCoins[],
}))

export const friendsOf = (id: number) => invitedFriends.filter(({ memberId }) => memberId === id)

export const spendingsOf = (id: number) => state.spendings.filter(({ memberId }) => memberId === id)

export const orderCoinsOf = (id: number, requestedType: OrderCoins['type']) =>
  state.orderCoins.filter(({ memberId, type }) => memberId === id && type === requestedType)

export function coinsOf(memberId: number): number {
  const orderTotal = (type: OrderCoins['type']) =>
    orderCoinsOf(memberId, type).reduce((sum, { amount }) => sum + amount, 0)
  const spent = spendingsOf(memberId).reduce((sum, { coin }) => sum + coin, 0)
  // Example: friends worth 500 coins, 300 spent on rewards, 40 earned and 100 spent on orders
  // leave 500 - 300 + 40 - 100 = 140.
  return friendsOf(memberId).length * coinsPerFriend - spent + orderTotal('EARNING') - orderTotal('SPENDING')
}

export function addOrderCoins(memberId: number, type: OrderCoins['type'], amount: number, orderHash: string): void {
  // Orders that move no coins leave no entry in the history.
  if (amount === 0) return
  const createdAt = new Date().toISOString()
  state.orderCoins = [...state.orderCoins, { transactionId: newId(), memberId, type, amount, orderHash, createdAt }]
}

/**
 * Records the spending without looking at the balance, so the caller must first compare `coinsOf`
 * with the price of the reward.
 */
export function spendCoins(memberId: number, reward: { readonly id: number; readonly coin: number }): Spending {
  const transactionId = newId()
  const createdAt = new Date().toISOString()
  // Combines the two-digit UTC year with the transaction id: id 95 in 2025 gives `VR25-95`.
  const orderHash = `VR${createdAt.slice(2, 4)}-${transactionId}`
  const spending = { transactionId, memberId, rewardId: reward.id, coin: reward.coin, orderHash, createdAt }
  state.spendings = [...state.spendings, spending]
  return spending
}

/**
 * Everything derives from the member id, so a member has the same code on each call. The language
 * changes only the text in front of the link.
 */
export function invitationOf(memberId: number, language: Language = 'en') {
  const couponCode = `VELMOR${memberId}`
  const referralLink = `https://www.velmor.example/invite/${couponCode}`
  const text = localized(
    `Get to know your DNA with me. With my code ${couponCode} your test costs 500 THB less:`,
    `มารู้จัก DNA ของตัวเองกัน ใช้โค้ด ${couponCode} ลดค่าชุดตรวจ 500 บาท:`,
    `一起認識自己的 DNA。輸入我的優惠碼 ${couponCode}，檢測即減 500 THB：`,
  )
  return { couponCode, referralLink, referralContent: `${textIn(language, text)} ${referralLink}` }
}
