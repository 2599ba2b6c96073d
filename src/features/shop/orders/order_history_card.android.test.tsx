import { render, screen } from '@testing-library/react-native'
import { readBody } from '../../../api/reply'
import { type OrderData, orderData } from '../../../api/shop/order'
import { loadTexts, showLanguage } from '../../../ui/texts'
import { withoutJoiners } from '../../../ui/whole_words'
import { shopTexts } from '../texts'
import { OrderHistoryCard } from './order_history_card'

jest.mock('expo-image', () => ({ Image: () => null }))
jest.mock('../../../telemetry/error_log', () => ({ logError: jest.fn(), LoggedError: Error }))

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

test('shows the date and the branch of an order that the customer picks up', () => {
  const pickup = { shippingCompany: 'in-store', shippingAddress: 'Velmor Siam' }
  const order = readBody(orderData)({ ...pickup, createdAt: '2027-01-05T12:00:00Z', updatedAt: '2027-01-09T12:00:00Z' })
  render(<OrderHistoryCard orderData={order} initiallyExpanded={false} />)
  expect(screen.getByText(/^05 ม.ค. 2027/)).toBeTruthy()
  expect(screen.getByText('Velmor Siam')).toBeTruthy()
})
