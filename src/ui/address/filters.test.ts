import { userRepository } from '../../session/user_repository'
import { emailAddress, filteringENTextInputFormatter, phoneNumber, postalCode } from './filters'

const setRegion = (key: string) => userRepository.setRegion({ key, currency: null, countryCodes: [] })

const english = 'inputNote.english'
const lostLetters = 'validation.useOnlyEnglish'
const lostThaiLetters = 'validation.useThaiOrEnglish'
test.each([
  ['EU', undefined, 'Königstraße, München', 'Knigstrae, Mnchen', lostLetters],
  ['EU', undefined, '彌敦道100號', '100', lostLetters],
  ['EU', undefined, 'Flat #5 😀', 'Flat 5 ', english],
  ['EU', undefined, '12 (3) - 4*5+6/7', '12 (3) - 4*5+6/7', undefined],
  ['EU', undefined, 'O’Connor – Smith\r\nFloor 3', "O'Connor - Smith Floor 3", undefined],
  ['EU', undefined, 'ถนน 5 😀 شارع', ' 5  ', lostLetters],
  ['EU', 'th', 'ซอย ๕ 😀', 'ซอย ๕ ', 'inputNote.thaiOrEnglish'],
  ['TH', undefined, 'ถนน 彌敦', 'ถนน ', lostThaiLetters],
  ['TH', 'DE', 'ถนนสุขุมวิท 5', 'ถนนสุขุมวิท 5', undefined],
  ['EU', undefined, 'a'.repeat(5000), 'a'.repeat(5000), 'inputNote.long'],
])(
  'an address field removes unsupported characters (case %#: user in %s, address in %s)',
  (region, countryCode, typed, text, key) => {
    setRegion(region)
    const result = filteringENTextInputFormatter(countryCode)(typed)
    expect([result.text, (result.loss ?? result.note)?.key]).toEqual([text, key])
  },
)

test.each([
  [phoneNumber, '+86 (138) 0013-8000', '8613800138000', undefined],
  [phoneNumber, '๐๘๑-๒๓๔-๕๖๗๘', '0812345678', undefined],
  [phoneNumber, '1234567890123456', '123456789012345', 'inputNote.cut'],
  [phoneNumber, '081 call me', '081', 'inputNote.digits'],
  [postalCode, 'SW1A 1AA', 'SW1A 1AA', undefined],
  [postalCode, '１００–０００１', '100-0001', undefined],
  [postalCode, '10119 Berlin', '10119 Berl', 'inputNote.cut'],
  [postalCode, '東京100-0001', '100-0001', lostLetters],
  [emailAddress, ' som chai@velmor.example ', 'somchai@velmor.example', undefined],
  [emailAddress, 'mary.o’neill@velmor.example', "mary.o'neill@velmor.example", undefined],
  [emailAddress, `${' '.repeat(60)}somchai`, 'somc', 'inputNote.cut'],
])(
  'fields for numbers, postal codes and email addresses remove unsupported characters (case %#)',
  (filter, typed, text, key) => {
    const result = filter(typed)
    expect([result.text, (result.loss ?? result.note)?.key]).toEqual([text, key])
  },
)
