import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { readReply } from '../reply'
import { announcement } from './announcement'
import { updateRead } from './notification'

const time = '2027-01-05T09:30:00.000Z'
const texts = { EN: 'a', TH: 'b', zh_HK: 'c' }

test.each<[string, Field, object]>([
  [
    'an announcement',
    announcement,
    {
      id: 1,
      key: 'sleep_report',
      location: 'dashboard',
      destination: 'report',
      type: 'dialog',
      action: {
        type: 'image',
        url: 'https://a.b',
        imageUrl: texts,
        button: {
          type: 'navigate',
          route: texts,
          text: texts,
          style: { textColor: '4294967295', fontSize: 16, buttonColors: ['4278939241'] },
        },
        title: texts,
        description: texts,
        icon: 59495,
        backgroundColor: '4294967295',
      },
      startDate: time,
      endDate: time,
      createdAt: time,
      updatedAt: time,
    },
  ],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply)).toEqual([])
})

test('accepts any data in the reply to marking a notification as read', () => {
  expect(readReply(updateRead)({ status: 'success', data: [1] })).toMatchObject({ isSuccess: true, data: null })
})
