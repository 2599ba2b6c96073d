import { push } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

export const Coins = () => <Opened by={openCoins} />
const openCoins = () => push('/velmor-coins-page')
export const CoinHistory = () => <Opened by={openCoinHistory} />
const openCoinHistory = () => push('/velmor-coins-history-page')
export const Referral = () => <Opened by={openReferral} />
const openReferral = () => push('/referral-page')
export const Friends = () => <Opened by={openFriends} />
const openFriends = () => push('/history-of-invitations-page')
export const Reward = () => <Opened by={openReward} />
const openReward = () => push('/reward-detail-page', { id: 804 })
export const Checkout = () => <Opened by={openCheckout} />
const openCheckout = () => push('/reward-checkout-page', { id: 804 })
export const Complete = () => <Opened by={openComplete} />
const openComplete = () =>
  push('/coins-exchange-complete-page', {
    orderHash: 'VR27-1234567890',
    currentBalance: 1234567.5,
    coinsUsed: 1234000,
    remainingBalance: 567.5,
    createdAt: { moment: 0, clock: 'device' },
  })
export const CompleteWithoutFigures = () => <Opened by={openCompleteWithoutFigures} />
const openCompleteWithoutFigures = () =>
  push('/coins-exchange-complete-page', { currentBalance: null, coinsUsed: 300, remainingBalance: null })
