import { render, screen } from '@testing-library/react-native'
import type { OrderData } from '../../../api/shop/order'
import { loadTexts, showLanguage } from '../../../ui/texts'
import { withoutJoiners } from '../../../ui/whole_words'
import { shopTexts } from '../texts'
import { OrderHistoryCard } from './order_history_card'

jest.mock('expo-image', () => ({ Image: () => null }))
jest.mock('../../../telemetry/error_log', () => ({ logError: jest.fn() }))

beforeAll(() => void jest.useFakeTimers())

test.each([
  ['DELIVERED', 'จัดส่งสำเร็จ'],
  ['AT_CUSTOMS', 'กำลังดำเนินการ'],
])('shows the order status %s as "%s"', async (orderStatus, text) => {
  await showLanguage('th')
  await loadTexts(shopTexts)
  const order = { paymentStatus: 'SUCCESSFUL', orderStatus, createdAt: null, totalAmount: null } as OrderData
  render(<OrderHistoryCard orderData={order} initiallyExpanded={false} />)
  expect(screen.getByText(text, { normalizer: withoutJoiners })).toBeTruthy()
})
