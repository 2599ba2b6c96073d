import { account } from '../../api/accounts/account'
import { readBody } from '../../api/reply'
import { statusOf } from './input'
import { detailsOf, inputsFromAnswers, inputsOf, personFromAccount } from './person_form'

const accountData = {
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

test('sends unchanged account data back as it was loaded', () => {
  const person = personFromAccount(readBody(account)(accountData))
  expect(person.birthdate.value).toBe('05/03/1985')
  expect(statusOf(...inputsOf(person))).toBe('valid')
  const { ethnicity, ...details } = accountData
  expect(detailsOf(person)).toEqual({ ...details, birthDate: { day: '1985-03-05' } })
  expect(person.ethnicity).toEqual([3])
})

test.each(['firstName', 'lastName', 'gender', 'birthDate', 'height', 'weight', 'phone', 'ethnicity'])(
  'requires the user to fill in a missing %s',
  (name) => {
    const person = personFromAccount(readBody(account)({ ...accountData, [name]: null }))
    expect(inputsOf(person).filter(({ error }) => error)).toEqual([expect.objectContaining({ value: '' })])
  },
)

test('ignores a missing blood group if the form does not ask for it', () => {
  const person = { ...personFromAccount(readBody(account)(accountData)), ...inputsFromAnswers({ bloodGroup: '' }) }
  expect(statusOf(...inputsOf(person))).toBe('invalid')
  expect(statusOf(...inputsOf(person, false))).toBe('valid')
  expect(detailsOf(person).bloodGroup).toBeNull()
})
