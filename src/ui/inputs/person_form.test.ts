import { account } from '../../api/accounts/account'
import { readBody } from '../../api/reply'
import { statusOf } from './input'
import { answered, detailsOf, inputsOf, personOf } from './person_form'

const known = {
  firstName: 'Ann',
  lastName: 'Chan',
  gender: 'female',
  birthDate: '1985-03-05T00:00:00.000Z',
  bloodGroup: null,
  height: 160.5,
  weight: 49,
  ethnicity: [{ id: 3, name: 'Malay' }],
  phone: '0812345678',
}

test('what the servers know comes back to them as it was', () => {
  const person = personOf(readBody(account)(known))
  expect(person.birthdate.value).toBe('05/03/1985')
  expect(statusOf(...inputsOf(person))).toBe('valid')
  const { ethnicity, ...details } = known
  expect(detailsOf(person)).toEqual({ ...details, birthDate: { day: '1985-03-05' } })
  expect(person.ethnicity).toEqual([3])
})

test.each(['firstName', 'lastName', 'gender', 'birthDate', 'height', 'weight', 'phone', 'ethnicity'])(
  'a %s that the servers don’t know is left to fill in',
  (name) => {
    const person = personOf(readBody(account)({ ...known, [name]: null }))
    expect(inputsOf(person).filter(({ error }) => error)).toEqual([expect.objectContaining({ value: '' })])
  },
)

test('nobody has to say a blood group that is not asked', () => {
  const person = { ...personOf(readBody(account)(known)), ...answered({ bloodGroup: '' }) }
  expect(statusOf(...inputsOf(person))).toBe('invalid')
  expect(statusOf(...inputsOf(person, false))).toBe('valid')
  expect(detailsOf(person).bloodGroup).toBeNull()
})
