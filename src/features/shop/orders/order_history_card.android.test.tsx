import { render, screen } from '@testing-library/react-native'
import type { OrderData } from '../../../api/shop/order'
import { loadTexts, showLanguage } from '../../../ui/texts'
import { withoutJoiners } from '../../../ui/whole_words'
import { shopTexts } from '../texts'
import { OrderHistoryCard } from './order_history_card'

jest.mock('expo-image', () => ({ Image: () => null }))
jest.mock('../../../telemetry/error_log', () => ({ logError: jest.fn() }))

beforeAll(() => void jest.useFakeTimers())
beforeEach(async () => {
  await showLanguage('th')
  await loadTexts(shopTexts)
})

test.each([
  ['DELIVERED', 'จัดส่งสำเร็จ'],
  ['AT_CUSTOMS', 'กำลังดำเนินการ'],
])('shows the order status %s as "%s"', (orderStatus, text) => {
  const order = { paymentStatus: 'SUCCESSFUL', orderStatus, createdAt: null, totalAmount: null } as OrderData
  render(<OrderHistoryCard orderData={order} initiallyExpanded={false} />)
  expect(screen.getByText(text, { normalizer: withoutJoiners })).toBeTruthy()
})

test('names the branch of an order that the customer picks up', () => {
  const order = { shippingCompany: 'in-store', shippingAddress: 'Velmor Siam', createdAt: null, totalAmount: null }
  render(<OrderHistoryCard orderData={order as OrderData} initiallyExpanded={false} />)
  expect(screen.getByText('Velmor Siam')).toBeTruthy()
})
