import { expect, test } from './app'
import { tapUnfinished } from './forms'

const addressList = 'shipping/SavedAddresses'
const member = 'member@velmor.example'

test('adds, edits and deletes an address in Thailand', async ({ app, page, sandbox }) => {
  const field = (label: string) => page.getByTestId(`${label}-input`)
  const choose = async (label: string, name: string) => {
    await field(label).click()
    await page.getByTestId('picker_search').fill(name)
    await page.getByRole('radio').first().click()
  }
  const save = page.getByTestId('address_save')
  await app.signIn(member)
  await app.openExample(addressList)
  await page.getByTestId('new_address').click()
  await field('Full name').fill('มาลี ศรีสุวรรณ')
  await field('Email').fill(member)
  await field('Address').fill('9 Soi Ari 4')
  await field('Phone number').fill('081 234 5678')
  await choose('Province', 'Nakhon Si')
  await choose('District', 'Chaloem')
  await tapUnfinished(save)
  await expect(field('Sub-district')).toHaveAccessibleDescription('Please fill this in')
  await choose('Sub-district', '')
  sandbox.controls.addFaults({ path: '/api/marketplace/shipping/create', status: 500, times: 1 })
  await save.click()
  await expect(page.getByTestId('notice')).toContainText('wasn’t saved')
  await save.dblclick()
  await expect(page.getByText(/^Saved: 9 Soi Ari 4, .*Nakhon Si Thammarat, 80190$/)).toBeVisible()
  expect(sandbox.controls.requests('/api/marketplace/shipping/create')).toHaveLength(2)

  await page.getByRole('button', { name: /Soi Ari/ }).click()
  await expect(field('District')).toHaveText('Chaloem Phra Kiat')
  await expect(field('Full name')).toHaveValue('มาลี ศรีสุวรรณ')
  // The first tap shows that the field has lost letters. The second tap confirms the rest.
  await field('Address').fill('9/1 Soi Ari 4彌敦')
  await page.getByRole('switch').click()
  await save.click()
  await app.settle()
  await expect(field('Address')).toHaveAccessibleDescription('Please enter this in Thai or English')
  await save.click()
  await expect(
    page.getByRole('button', { name: /9\/1 Soi Ari 4, .*Nakhon Si Thammarat 80190, Thailand/ }),
  ).toBeVisible()

  // The default address can't be deleted.
  await page.getByRole('button', { name: /Soi Ari/ }).click()
  await expect(page.getByRole('switch')).toBeDisabled()
  await expect(page.getByTestId('address_delete')).toHaveCount(0)
  await app.phone((phone) => phone.back())

  await page.getByRole('button', { name: /Sukhumvit|สุขุมวิท/ }).click()
  await page.getByTestId('address_delete').click()
  await page.getByRole('button', { name: 'Keep it' }).click()
  await page.getByTestId('address_delete').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click()
  await expect(page.getByText(/^Deleted/)).toBeVisible()
  await expect(page.getByRole('button', { name: /สุขุมวิท/ })).toHaveCount(0)
})

test('offers pickup at a branch in Thailand, but not in Hong Kong', async ({ app, page, sandbox }) => {
  const pickup = page.getByRole('radio', { name: 'Pick up in store' })
  const setCountry = (country: string) =>
    app.writeStorage({ 'velmor.preferences': JSON.stringify({ country, countryCodes: [country] }) })
  await app.startAsGuest()
  await setCountry('TH')
  await app.openExample(addressList)
  sandbox.controls.addFaults({ path: '/api/marketplace/shipping/getPickupAddress', status: 500, times: 1 })
  await page.getByTestId('new_address').click()
  await pickup.click()
  await page.getByTestId('reload').click()
  await page.getByTestId('Full name-input').waitFor()
  await tapUnfinished(page.getByTestId('pickup_continue'))
  await expect(page.getByText('Please fill this in')).toHaveCount(2)
  await page.getByTestId('Full name-input').fill('Anna Schneider')
  await page.getByTestId('Email-input').fill('anna@velmor.example')
  await page.getByTestId('Phone number-input').fill('0812345678')
  await tapUnfinished(page.getByTestId('pickup_continue'))
  await expect(page.getByText('Please choose one')).toBeInViewport()
  await page.getByRole('radio', { name: /^Velmor Siam/ }).click()
  await page.getByRole('link', { name: '02-555-0162' }).click()
  await page.getByRole('link', { name: 'View on the map' }).nth(1).click()
  await expect
    .poll(() => app.phone((phone) => phone.opened()))
    .toEqual(['tel:02-555-0162', 'https://maps.google.com/?q=13.7466,100.5347'])
  sandbox.controls.addFaults({ path: '/api/marketplace/shipping/createPickup', status: 500, times: 1 })
  await page.getByTestId('pickup_continue').click()
  await page.getByRole('button', { name: 'Close' }).click()
  await page.getByTestId('pickup_continue').click()
  await expect(page.getByText(/^inStorePickup: Velmor สาขาสยาม/)).toBeVisible()

  await setCountry('HK')
  await app.openExample(addressList)
  await page.getByTestId('new_address').click()
  await expect(page.getByText('Delivery within Hong Kong')).toBeVisible()
  await expect(page.getByLabel('State or region (optional)')).toBeVisible()
  await expect(pickup).toHaveCount(0)
})

test('lets users fill in the form while the countries and Thai places are loading', async ({ app, page, sandbox }) => {
  const releases = ['/cdn/member/dist/json/address.json', '/api/location/countries'].map((path) =>
    sandbox.controls.hold(path),
  )
  await app.signIn(member)
  await app.openExample(addressList)
  await page.getByRole('button', { name: /Sukhumvit|สุขุมวิท/ }).click()
  await page.getByTestId('Address-input').fill('9 Soi Ari 4')
  const province = page.getByTestId('Province-input')
  await expect(province).toBeDisabled()
  await expect(province).toHaveText('กรุงเทพมหานคร')
  for (const id of ['change_country', 'address_save']) await expect(page.getByTestId(id)).toBeDisabled()
  for (const release of releases) release()
  await expect(page.getByTestId('change_country')).toBeEnabled()
  await expect(province).toBeEnabled()
  await expect(province).toHaveText('Bangkok')
  await expect(page.getByTestId('Address-input')).toHaveValue('9 Soi Ari 4')
})
