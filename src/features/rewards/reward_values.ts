import type { Reward } from '../../api/rewards/reward'

export function analyticsOf(reward: Reward | null) {
  const { id = null, type = null, title = null, price = null, coin = null } = reward ?? {}
  return { id, type, title, price, coin }
}

export const missingCoins = ({ coin }: Reward, coinAmount: number | null): number =>
  coinAmount === null ? 0 : Math.max(0, (coin ?? 0) - coinAmount)
