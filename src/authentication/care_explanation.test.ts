import { useSandbox } from '../../sandbox/test_helpers'
import { sharedPrefs } from '../session/shared_prefs'
import { getCareExplanation } from './care_explanation'

const sandbox = useSandbox({ app: 'care' })

test('stores the texts of the server, and uses the defaults for missing texts', async () => {
  const defaults = sharedPrefs.values
  const cycle = { title: { en: 'Your vitamins', 'zh-HK': '你的維他命' } }
  const payment = { th: { first: 'ส่วนแรก' } }
  const reply = (data: object) =>
    sandbox.addFaults({ path: '/api/care/explanation', body: { status: 'success', data }, times: 1 })

  reply({ cycle: 45, explanation: { cycle, payment } })
  await getCareExplanation()
  expect(sharedPrefs.values).toEqual({
    ...defaults,
    cycle: 45,
    titleEN: 'Your vitamins',
    titleHK: '你的維他命',
    paymentDetailTHFirst: 'ส่วนแรก',
  })

  reply({})
  await getCareExplanation()
  expect(sharedPrefs.values).toEqual(defaults)
})
