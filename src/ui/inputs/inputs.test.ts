import { type Input, statusOf } from './input'
import {
  AddressLineInput,
  BloodGroup,
  CommentText,
  ConfirmPassword,
  Email,
  Firstname,
  Height,
  Password,
  Phone,
  UrlInput,
} from './inputs'

type Kind = typeof Email

test.each<[string, Kind, good: (string | null)[], bad: [string | null, string][]]>([
  [
    'Firstname',
    Firstname,
    ['Mali'],
    [
      ['  ', 'required'],
      [null, 'required'],
    ],
  ],
  [
    'Phone',
    Phone,
    ['  '],
    [
      ['', 'required'],
      [null, 'required'],
    ],
  ],
  ['BloodGroup', BloodGroup, ['AB', null], [['', 'required']]],
  ['CommentText', CommentText, ['  ', null], [['', 'required']]],
  ['UrlInput', UrlInput, ['', null], []],
  ['AddressLineInput', AddressLineInput, ['1 Main St', null], [['', 'useOnlyEnglish']]],
  [
    'Height',
    Height,
    ['1', ' 240 ', 'tall'],
    [
      ['0.5', 'heightRange'],
      ['240.1', 'heightRange'],
      ['', 'required'],
    ],
  ],
  [
    'Email',
    Email,
    ['a@b', "o'neil@mail.co.th"],
    [
      ['a@b..c', 'email'],
      ['', 'required'],
    ],
  ],
  [
    'Password',
    Password,
    ['123456'],
    [
      ['12345', 'passwordLength'],
      ['', 'required'],
    ],
  ],
])('%s accepts valid values and reports errors', (_, kind, good, bad) => {
  for (const value of good) expect(kind.dirty(value)).toEqual({ value, isPure: false, error: null })
  for (const [value, error] of bad) expect(kind.dirty(value).error).toBe(`validation.${error}`)
})

test('requires the repeated password to match exactly', () => {
  expect(ConfirmPassword.dirty('Secret', 'Secret').error).toBeNull()
  expect(ConfirmPassword.dirty('secret', 'Secret').error).toBe('validation.passwordNotMatch')
})

test('reports a changed form as invalid until all fields are valid', () => {
  const form = (email: Input, password: Input) => statusOf(email, password)
  expect(form(Email.pure, Password.pure)).toBe('pure')
  expect(form(Email.dirty('a@b'), Password.pure)).toBe('invalid')
  expect(form(Email.dirty('a@b'), Password.dirty('123456'))).toBe('valid')
})
