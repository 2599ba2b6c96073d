import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { tryToRead } from '../reply'
import { kitRecord } from './kit_repository'
import { reportGroup } from './report'

const date = '2024-01-31T03:00:00Z'
const step = { status: 'DONE', date, icon: 'i', image: 'm' }

test.each<[string, Field, object]>([
  [
    'a group of reports',
    reportGroup,
    {
      groupName: 'Eat well',
      reports: [
        {
          ...{ status: 'INITIAL', productId: 1, kitId: 2, kitCode: 'VD', coverImage: 'c', canView: false },
          ...{ badge: { background: 'b', text: 'Premium', disabled: true }, hasSample: true },
          Product: {
            ...{ id: 1, name: 'Sleep', detail: 'd', reportDescription: { any: 'thing' }, status: 's', key: 'sleep' },
            ...{
              isActive: true,
              isNew: true,
              descriptionTh: 't',
              descriptionEn: 'e',
              createdAt: date,
              updatedAt: date,
            },
            customObjects: { customLabel: { text: 'New', bgColor: 'FFFFFF', txtColor: '000000' } },
          },
        },
      ],
    },
  ],
  [
    'a kit',
    kitRecord,
    {
      ...{
        id: 1,
        kitId: 'VD',
        note: 'n',
        firstName: 'Ann',
        lastName: 'Lee',
        gender: 'female',
        birthDate: '1990-03-05',
      },
      ...{ height: 160.5, weight: 50, email: 'a@b', phone: '08', isActive: true, biologicalSex: 'female' },
      ...{ isMainKit: true, exerciseFrequency: 3, kitRegisteredDate: date, kitArrivedVelmorDate: date },
      ...{ kitArrivedLabDate: date, reportIsReadyDate: date, status: 'READY', profileImage: 'i' },
      ...{ createdAt: date, updatedAt: date, memberId: 2, productCover: 3, originId: 4 },
      tracking: { registered: step, arrivedAtVelmor: step, arrivedAtLab: step, reportIsReady: step },
    },
  ],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply)).toEqual([])
})

test('reads the status of a kit without height and weight', () => {
  expect(tryToRead(kitRecord, { status: 'READY' })).toMatchObject({ value: { status: 'READY' } })
})
