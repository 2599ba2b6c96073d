import type { Reward } from '../../api/rewards/reward'

/** What analytics hears of a reward. */
export function factsOf(reward: Reward | null) {
  const { id = null, type = null, title = null, price = null, coin = null } = reward ?? {}
  return { id, type, title, price, coin }
}

/** How many coins the member still lacks for it, as far as that is known. */
export const missingCoins = ({ coin }: Reward, coinAmount: number | null): number =>
  coinAmount === null ? 0 : Math.max(0, (coin ?? 0) - coinAmount)
