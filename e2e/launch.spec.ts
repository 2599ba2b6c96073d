import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { expect, test } from './app'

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

test('loads less than 350 kB of compressed JavaScript before the first screen', () => {
  const page = readFileSync('dist/web/index.html', 'utf8')
  const [, entry] = /<script src="([^"]+\/main-[^"]+)"/.exec(page) ?? []
  expect(gzipSync(readFileSync(`dist/web${entry}`)).length).toBeLessThan(350_000)
})
