import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { pagination } from '../pagination'
import { bannerData } from './banner'

const text = { EN: 'e', TH: 't', zh_HK: 'h' }

test.each<[string, Field, object]>([
  [
    'a banner',
    bannerData,
    {
      id: 1,
      content: { type: 'banner', title: text, description: text, imageUrl: 'i' },
      isDismissed: true,
      lastViewedAt: '2024-01-31T03:00:00Z',
    },
  ],
  ['the pagination', pagination, { total: 45, page: 2, totalPage: 3 }],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply)).toEqual([])
})
