import type { ScanDish } from '../../../api/menu_scan/scan_dish'
import { adviceOn } from './dish_advice'

const dish: ScanDish = {
  foodName: 'Tom yum',
  foodNameTranslated: null,
  reason: null,
  reasonTranslated: null,
  consumptionScore: 3,
  isFood: true,
  text: null,
  textColor: null,
  backgroundColor: null,
}
const defaultAdvice = adviceOn(dish)

test.each<[string, Partial<ScanDish>, object]>([
  ['a text from the server', { text: 'So-so' }, { ...defaultAdvice, text: 'So-so' }],
  [
    'a color from the server',
    { consumptionScore: 0, backgroundColor: 0xff000000 },
    { label: 'velmorScan.avoid', backgroundColor: '#000000', textColor: '#FFFFFF' },
  ],
  ['an unknown score', { consumptionScore: 6 }, { label: 'velmorScan.somethingWentWrong' }],
  ['a missing score', { consumptionScore: null }, { label: 'velmorScan.somethingWentWrong' }],
])('returns advice for a dish with %s', (_, change, advice) => {
  expect(adviceOn({ ...dish, ...change })).toMatchObject(advice)
})
