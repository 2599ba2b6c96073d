import { useSandbox } from '../../../sandbox/test_helpers'
import { signInAs } from '../../../sandbox/test_users'
import { fullAddress } from './address'
import { MarketplaceRepository } from './marketplace_repository'

const sandbox = useSandbox()

test('formats addresses as one line without missing parts', async () => {
  await signInAs('member@velmor.example')
  const { data } = await new MarketplaceRepository().getAddresses()
  expect(data.map(fullAddress)).toEqual([
    '88/12 ซอยสุขุมวิท 55 อาคารทองหล่อทาวเวอร์ ชั้น 14, คลองตันเหนือ, วัฒนา, กรุงเทพมหานคร 10110, Thailand',
    'Torstrasse 140, c/o Schneider, 3rd floor, Berlin, Berlin 10119, Germany',
  ])
  const [first] = data
  expect(first && fullAddress({ ...first, district: null, zipCode: '' })).toBe(
    '88/12 ซอยสุขุมวิท 55 อาคารทองหล่อทาวเวอร์ ชั้น 14, คลองตันเหนือ, กรุงเทพมหานคร, Thailand',
  )
})

test('drops an invalid address and returns the others', async () => {
  await signInAs('member@velmor.example')
  const path = '/api/marketplace/shipping/getShippingAddress'
  sandbox.addFaults({
    path,
    body: {
      status: 'success',
      data: [
        { id: 1, zipCode: 10110 },
        { id: 2, zipCode: '10119' },
      ],
    },
  })
  expect((await new MarketplaceRepository().getAddresses()).data).toMatchObject([{ id: 2 }])
})
