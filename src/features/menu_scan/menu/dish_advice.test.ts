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
const usual = adviceOn(dish)

test.each<[string, Partial<ScanDish>, object]>([
  ['the words of the server, in our colours', { text: 'So-so' }, { ...usual, text: 'So-so' }],
  [
    'its colours, with our words',
    { consumptionScore: 0, backgroundColor: 0xff000000 },
    { label: 'menuScan.avoid', ground: '#000000', letters: '#FFFFFF' },
  ],
  ['a score that nobody knows', { consumptionScore: 6 }, { label: 'menuScan.somethingWentWrong' }],
  ['no score', { consumptionScore: null }, { label: 'menuScan.somethingWentWrong' }],
])('a dish can come with %s', (_, change, advice) => {
  expect(adviceOn({ ...dish, ...change })).toMatchObject(advice)
})
