import { caretAfterExpiryDigits, detectCardType, findCardErrors, formatExpiry } from './card_fields'

const card = {
  cardNumber: '4242424242424242',
  expirationDate: `12/${String(new Date().getFullYear()).slice(2)}`,
  securityCode: '123',
  firstName: 'Mali',
  lastName: 'Srisuk',
}

test.each([
  ['4222222222222', 'visa'],
  ['42222222222222', null],
  ['5555555555554444', 'mastercard'],
  ['2220999999999999', null],
  ['2221000000000009', 'mastercard'],
  ['2720999999999996', 'mastercard'],
  ['2721000000000004', null],
  ['180000000000000', 'jcb'],
  ['3530111333300000', 'jcb'],
  ['371449635398431', 'amex'],
])('the brand of card number %s is %s', (cardNumber, brand) => {
  expect(detectCardType(cardNumber)).toBe(brand)
})

test('formats the expiry date after each digit and moves the caret', () => {
  const texts = ['1', '12M/YY', '122/YY', '12/29Y', '12/295'].map(formatExpiry)
  expect(texts).toEqual(['1M/YY', '12/YY', '12/2Y', '12/29', '12/29'])
  expect(texts.map(caretAfterExpiryDigits)).toEqual([1, 2, 4, 5, 5])
  expect(['', '7/2029', '12 / 2031', '1/YY'].map(formatExpiry)).toEqual(['MM/YY', '07/29', '12/31', '1M/YY'])
})

test.each([
  [{}, {}],
  [{ cardNumber: '' }, { cardNumber: 'cardRequired' }],
  [{ cardNumber: '42222222222222' }, { cardNumber: 'cardInvalid' }],
  [{ cardNumber: '371449635398431' }, { cardNumber: 'cardAmexNotSupport' }],
  [{ expirationDate: '12/YY' }, { expirationDate: 'expiredDateRequired' }],
  [{ expirationDate: '13/40' }, { expirationDate: 'expiredDateMonthInvalid' }],
  [{ expirationDate: '12/20' }, { expirationDate: 'expiredDateYearInvalid' }],
  [
    { securityCode: '12', lastName: '' },
    { securityCode: 'cvvInvalid', lastName: 'lastNameRequired' },
  ],
])('a card with %j has the errors %j', (change, errors) => {
  const expected = Object.entries(errors).map(([field, error]) => [field, `validation.creditCard.${error}`])
  expect(Object.entries(findCardErrors({ ...card, ...change }, true))).toEqual(expected)
})

test('requires no last name if the form has one field for the whole name', () => {
  expect(findCardErrors({ ...card, lastName: '' }, false)).toEqual({})
})
