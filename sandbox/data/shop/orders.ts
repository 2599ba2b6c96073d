/** Orders of member@velmor.example, newest first. */
export const pastOrders = [
  {
    orderHash: 'VS8917',
    daysAgo: 3,
    items: { 'vitamin-d3': 2, 'magnesium-night': 1 },
    shipping: { shippingCompany: 'KERRY', trackingCode: 'KEX25081734412TH', orderStatus: 'SHIPPED' },
  },
  {
    orderHash: 'VS8804',
    daysAgo: 9,
    items: { 'sleep-ring': 1 },
    paymentStatus: 'EXPIRED',
    bank: 'installment_lotus',
  },
  {
    orderHash: 'VS8342',
    daysAgo: 41,
    items: { 'daily-sunscreen': 1, 'calm-cream': 1, 'sleep-mask': 2 },
    shipping: { shippingCompany: 'in-store', orderStatus: 'DELIVERED' },
  },
  {
    orderHash: 'VS7120',
    daysAgo: 160,
    items: { 'family-set': 1 },
    bank: 'installment_chaophraya',
    shipping: { shippingCompany: 'EMS', trackingCode: 'EF582710934TH', orderStatus: 'DELIVERED' },
  },
] as const
