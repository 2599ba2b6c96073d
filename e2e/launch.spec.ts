import type { Request } from '@playwright/test'
import { appLabels, expect, test } from './app'

test('opens the page of the link that has started the app, but not again after a restart', async ({ app, sandbox }) => {
  await app.open({ link: `${sandbox.url}/register` })
  await app.expectFirstScreen('register_page')
  expect(await app.phone((phone) => phone.back())).toBe(true)

  await app.restart()
  await app.expectFirstScreen('dna_pre_on_boarding_page')
})

test('opens the post of the push message that has started the app', async ({ app }) => {
  await app.signIn('member@velmor.example')
  await app.open({ push: { type: 'NEWSFEED', postId: '7' } })
  await app.expectFirstScreen('feed_page/7')
})

test('disables advertiser tracking if the user denies it on iOS', async ({ app }) => {
  const trackingEvent = () => app.phone((phone) => phone.events().find((event) => 'advertiserTracking' in event))
  await app.open()
  await expect.poll(trackingEvent).toEqual({ advertiserTracking: true })
  await app.phone((phone) => phone.set({ platform: 'ios', permissions: { tracking: 'denied' } }))
  await app.restart()
  await expect.poll(trackingEvent).toEqual({ advertiserTracking: false })
})

for (const [flavor, email] of [
  ['dna', 'member@velmor.example'],
  ['care', 'care@velmor.example'],
] as const) {
  test(`loads less than 690 kB of compressed JavaScript at the start of the ${appLabels[flavor]}`, async ({
    app,
    page,
  }) => {
    await app.signIn(email, flavor)
    const scripts: Request[] = []
    page.on('request', (request) => request.resourceType() === 'script' && scripts.push(request))
    await app.open({ app: flavor })
    await app.expectFirstScreen('dashboard_page')
    const sizes = await Promise.all(scripts.map((script) => script.sizes()))
    expect(sizes.reduce((sum, { responseBodySize }) => sum + responseBodySize, 0)).toBeLessThan(690_000)
  })
}
