import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import { type Localized, localized, textIn } from '../data/localized'
import { coinsPerFriend, type Reward, rewards } from '../data/rewards'
import { bodyOf, inAnyOrder, RefusedCall, requestLanguage, success } from '../replies'
import { memberOf } from '../world/accounts'
import { coinsOf, friendsOf, invitationOf, orderCoinsOf, spendCoins, spendingsOf } from '../world/coins'
import { mainProfileOf } from '../world/profiles'
import { buyerOf } from '../world/shop_buyers'
import { couponWith, giveCoupon } from '../world/shop_coupons'

export const calls = new Hono()
  .get('/api/users/korva-qr-content', (c) => {
    memberOf(c)
    const translate = translatorFor(c)
    return success(c, {
      bannerUrl: `/cdn/partners/korva-banner${translate(localized('', '-th', '-zh'))}.svg`,
      logoUrl: '/cdn/partners/korva-logo.svg',
      description: translate(texts.cafe),
      branches: ['Korva Ari', 'Korva Thonglor', 'Korva Sathorn'],
    })
  })
  .get('/api/referral/privilege-info', (c) => {
    const { memberId } = memberOf(c)
    const translate = translatorFor(c)
    const { couponCode, referralContent } = invitationOf(memberId, requestLanguage(c))
    const content = { inviteYourFriends: translate(texts.invite), details: texts.details.map(translate) }
    return success(c, { coinAmount: coinsOf(memberId), referralCode: couponCode, referralContent, content })
  })
  .get('/api/referral/history', (c) => {
    const friends = friendsOf(memberOf(c).memberId)
    return success(c, {
      totalInviteFriends: friends.length,
      coinAmount: friends.length * coinsPerFriend,
      referralList: friends.map(({ memberId, ...friend }) => ({
        ...friend,
        refereeProfileId: 9000 + friend.id,
        amount: coinsPerFriend,
      })),
    })
  })
  .get('/api/rewards/all', (c) => success(c, rewards.map(recordFor(c))))
  .get('/api/rewards/:id{\\d+}', (c) => success(c, recordFor(c)(rewardWith(Number(c.req.param('id'))))))
  .post('/api/rewards/redeem', async (c) => {
    const { memberId } = memberOf(c)
    const order = v.object({ rewardId: v.number(), shippingId: v.nullable(v.number()) })
    const { rewardId, shippingId } = await bodyOf(c, order)
    const reward = rewardWith(rewardId)
    if (reward.type === 'GOODS' && shippingId === null) throw new RefusedCall('NO_ADDRESS')
    if (coinsOf(memberId) < reward.coin) throw new RefusedCall('NOT_ENOUGH_COINS')
    const { orderHash, createdAt } = spendCoins(memberId, reward)
    if (reward.couponId !== undefined) giveCoupon(buyerOf(c), couponWith(reward.couponId))
    return success(c, {
      coinAmount: coinsOf(memberId),
      successDescription: translatorFor(c)(reward.type === 'GOODS' ? texts.sentSoon : texts.couponIsReady),
      createdAt,
      orderHash,
      redeemCheck: {
        type: reward.type,
        canRedeem: true,
        toBeDeducted: reward.coin,
        rewardId,
        couponId: reward.couponId ?? null,
        message: null,
      },
    })
  })
  .get('/api/coins/history/earning', (c) => {
    const title = translatorFor(c)(texts.friendJoined)
    const earnings = friendsOf(memberOf(c).memberId).map(({ id, date, name }) => ({
      transactionId: id,
      createdAt: date,
      ...coinFields(c, 'EARNING', coinsPerFriend),
      title: title + name,
    }))
    return success(c, inAnyOrder([...earnings, ...orderEntries(c, 'EARNING')]))
  })
  .get('/api/coins/history/spending', (c) => {
    const spendings = spendingsOf(memberOf(c).memberId).map(({ memberId, rewardId, coin, ...spending }) => ({
      ...spending,
      coinReward: recordFor(c)(rewardWith(rewardId)),
      ...coinFields(c, 'SPENDING', coin),
      shippingStatus: 'PREPARING',
    }))
    return success(c, inAnyOrder([...spendings, ...orderEntries(c, 'SPENDING')]))
  })

const coinFields = (c: Context, type: 'EARNING' | 'SPENDING', amount: number) => ({
  type,
  amount,
  price: amount,
  profileId: mainProfileOf(memberOf(c)).profileId,
})

function orderEntries(c: Context, type: 'EARNING' | 'SPENDING') {
  const title = translatorFor(c)(texts.order)
  return orderCoinsOf(memberOf(c).memberId, type).map(({ memberId, ...entry }) => ({
    ...entry,
    ...coinFields(c, type, entry.amount),
    title: `${title} ${entry.orderHash}`,
  }))
}

function rewardWith(id: number): Reward {
  const reward = rewards.find((candidate) => candidate.id === id)
  if (reward) return reward
  throw new RefusedCall('REWARD_NOT_FOUND')
}

function recordFor(c: Context) {
  const coins = coinsOf(memberOf(c).memberId)
  const translate = translatorFor(c)
  return ({ picture, title, description, conditions, couponId, ...reward }: Reward) => ({
    ...reward,
    title: translate(title),
    image: `/cdn/rewards/${picture}.svg`,
    images: [`/cdn/rewards/${picture}.svg`, `/cdn/rewards/${picture}-in-use.svg`],
    thumbnail: `/cdn/rewards/${picture}-small.svg`,
    description: translate(description),
    conditions: conditions.map(translate),
    confirmDescriptions: [translate(texts.noRefund)],
    alreadySoldCount: 40 + reward.id,
    limit: 1000,
    price: reward.coin,
    canRedeem: coins >= reward.coin,
  })
}

function translatorFor(c: Context) {
  const language = requestLanguage(c)
  return (text: Localized) => textIn(language, text)
}

const texts = {
  cafe: localized(
    'Show this code at the counter and get your drink the way your DNA likes it.',
    'แสดงโค้ดนี้ที่เคาน์เตอร์ แล้วรับเครื่องดื่มที่เข้ากับ DNA ของคุณ',
    '在櫃位出示此二維碼，即享配合你 DNA 的飲品。',
  ),
  invite: localized('Invite your friends', 'ชวนเพื่อนของคุณ', '邀請朋友'),
  details: [
    localized(
      'Your friend pays 500 THB less for the first DNA test.',
      'เพื่อนรับส่วนลด 500 บาทสำหรับชุดตรวจแรก',
      '朋友首次購買基因檢測可減 500 THB。',
    ),
    localized(
      'You get 500 coins as soon as the kit is registered.',
      'คุณรับ 500 เหรียญทันทีที่เพื่อนลงทะเบียนชุดตรวจ',
      '朋友登記檢測套裝後，你即獲 500 金幣。',
    ),
  ],
  noRefund: localized('Coins can’t be returned.', 'แลกแล้วขอคืนเหรียญไม่ได้', '金幣換領後恕不退還。'),
  sentSoon: localized('We’ll send it within 7 days.', 'เราจะจัดส่งให้ภายใน 7 วัน', '我們會於 7 日內寄出。'),
  couponIsReady: localized('Your coupon is ready.', 'คูปองพร้อมใช้แล้วที่ “คูปองของฉัน”', '優惠券已存入「我的優惠券」。'),
  order: localized('Order', 'คำสั่งซื้อ', '訂單'),
  friendJoined: localized('A friend joined: ', 'เพื่อนเข้าร่วม: ', '朋友加入：'),
}
