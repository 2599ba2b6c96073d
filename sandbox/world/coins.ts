import { localized, textIn } from '../data/localized'
import { coinsPerFriend, friends } from '../data/rewards'
import { newId, partOfWorld } from './parts'

/** What a member has got for the coins; the price was paid on that day. */
interface Spending {
  readonly transactionId: number
  readonly memberId: number
  readonly rewardId: number
  readonly coin: number
  readonly orderHash: string
  readonly createdAt: string
}

/** Coins that came with an order of the shop, or that paid a part of it. */
interface OrderCoins {
  readonly transactionId: number
  readonly memberId: number
  readonly type: 'EARNING' | 'SPENDING'
  readonly amount: number
  readonly orderHash: string
  readonly createdAt: string
}

const purse = partOfWorld(() => ({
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

export const friendsOf = (member: number) => friends.filter(({ memberId }) => memberId === member)

export const spendingsOf = (member: number) => purse.spendings.filter(({ memberId }) => memberId === member)

export const orderCoinsOf = (member: number, wanted: OrderCoins['type']) =>
  purse.orderCoins.filter(({ memberId, type }) => memberId === member && type === wanted)

/** Friends and orders have brought some, rewards and orders have cost some. */
export function coinsOf(memberId: number): number {
  const inOrders = (type: OrderCoins['type']) =>
    orderCoinsOf(memberId, type).reduce((sum, { amount }) => sum + amount, 0)
  const spent = spendingsOf(memberId).reduce((sum, { coin }) => sum + coin, 0)
  return friendsOf(memberId).length * coinsPerFriend - spent + inOrders('EARNING') - inOrders('SPENDING')
}

export function moveCoins(memberId: number, type: OrderCoins['type'], amount: number, orderHash: string): void {
  if (amount === 0) return
  const createdAt = new Date().toISOString()
  purse.orderCoins = [...purse.orderCoins, { transactionId: newId(), memberId, type, amount, orderHash, createdAt }]
}

export function spendCoins(memberId: number, reward: { readonly id: number; readonly coin: number }): Spending {
  const transactionId = newId()
  const createdAt = new Date().toISOString()
  const orderHash = `VR${createdAt.slice(2, 4)}-${transactionId}`
  const spending = { transactionId, memberId, rewardId: reward.id, coin: reward.coin, orderHash, createdAt }
  purse.spendings = [...purse.spendings, spending]
  return spending
}

/** With what a member brings friends; in the language of whoever sends it. */
export function invitationOf(memberId: number, language?: string) {
  const couponCode = `VELMOR${memberId}`
  const referralLink = `https://www.velmor.example/invite/${couponCode}`
  const words = localized(
    `Get to know your DNA with me. With my code ${couponCode} your test costs 500 baht less:`,
    `มารู้จัก DNA ของตัวเองกัน ใช้โค้ด ${couponCode} ลดค่าชุดตรวจ 500 บาท:`,
    `一起認識自己的 DNA。輸入我的優惠碼 ${couponCode}，檢測即減 500 泰銖：`,
  )
  return { couponCode, referralLink, referralContent: `${textIn(language, words)} ${referralLink}` }
}
