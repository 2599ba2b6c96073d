import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { expect, test } from './app'

test('a link opens the app on its page, once; the back button leaves the app from there', async ({ app, sandbox }) => {
  await app.open({ link: `${sandbox.url}/register` })
  await app.expectFirstScreen('register_page')
  expect(await app.phone((phone) => phone.back())).toBe(true)

  await app.restart()
  await app.expectFirstScreen('dna_pre_on_boarding_page')
})

test('a tapped message opens the app on the page that it names', async ({ app }) => {
  await app.signIn('member@velmor.example')
  await app.open({ push: { type: 'NEWSFEED', postId: '7' } })
  await app.expectFirstScreen('feed_page/7')
})

test('advertisers hear of nobody who says no when iOS asks', async ({ app }) => {
  const isTold = () => app.phone((phone) => phone.events().find((event) => 'advertiserTracking' in event))
  await app.open()
  await expect.poll(isTold).toEqual({ advertiserTracking: true })
  await app.phone((phone) => phone.set({ platform: 'ios', permissions: { tracking: 'denied' } }))
  await app.restart()
  await expect.poll(isTold).toEqual({ advertiserTracking: false })
})

test('the script that runs before the first screen stays small', () => {
  const page = readFileSync('dist/web/index.html', 'utf8')
  const [, entry] = /<script src="([^"]+\/main-[^"]+)"/.exec(page) ?? []
  expect(gzipSync(readFileSync(`dist/web${entry}`)).length).toBeLessThan(350_000)
})
