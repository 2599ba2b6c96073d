import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import type { CDPSession } from '@playwright/test'
import { AppInBrowser, expect, test } from './app'

test.describe.configure({ mode: 'default' })

test('what runs before the first screen stays small', () => {
  const page = readFileSync('dist/web/index.html', 'utf8')
  const [, entry] = /<script src="([^"]+\/main-[^"]+)"/.exec(page) ?? []
  expect(gzipSync(readFileSync(`dist/web${entry}`)).length).toBeLessThan(350_000)
})

test('the first screen is there within 2 seconds on a slow phone', async ({ browser, sandbox }) => {
  const times: number[] = []
  // The best of three counts: this machine may have other things to do.
  for (let opening = 0; opening < 3; opening += 1) {
    // A browser keeps the compiled code of an app that it has opened before, but not for another context.
    const context = await browser.newContext()
    const page = await context.newPage()
    const phone = await context.newCDPSession(page)
    await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
    await new AppInBrowser(page, sandbox).open()
    await page.waitForFunction(() => window.phone?.events().filter((event) => 'screen' in event).length > 1)
    times.push(await page.evaluate(() => performance.now()))
    await context.close()
  }
  expect(Math.min(...times)).toBeLessThan(2000)
})

test.describe('the dashboard on a slow phone', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } })

  async function open(app: AppInBrowser): Promise<CDPSession> {
    await app.startAsGuest()
    await app.open()
    await app.page.getByTestId('navigation_bar').waitFor()
    await app.page.waitForLoadState('networkidle')
    const browser = await app.page.context().newCDPSession(app.page)
    await browser.send('Emulation.setCPUThrottlingRate', { rate: 4 })
    return browser
  }

  test('shows the page of a tab within 100 ms, also the first time', async ({ app, page }) => {
    const tabs = ['Feed', 'Profile', 'Shop', 'Reports']
    const openings: number[][] = []
    for (let opening = 0; opening < 3; opening += 1) {
      await open(app)
      const times: number[] = []
      for (const name of tabs) times.push(await page.getByRole('tab', { name }).evaluate(timeToShow))
      openings.push(times)
    }
    // The best of three counts.
    for (const index of tabs.keys()) {
      expect(Math.min(...openings.map((times) => times[index] ?? Number.NaN)), tabs[index]).toBeLessThan(100)
    }
  })

  test('shows the home of Care with what it knew within 100 ms', async ({ app, page, sandbox }) => {
    sandbox.levers.state({ features: { careCard: false } })
    await app.signIn('care@velmor.example', 'care')
    await app.open({ app: 'care' })
    await page.getByRole('tab', { name: 'Care' }).click()
    await page.getByTestId('subscription_card').waitFor()
    const browser = await page.context().newCDPSession(page)
    await browser.send('Emulation.setCPUThrottlingRate', { rate: 4 })
    const times: number[] = []
    for (let opening = 0; opening < 5; opening += 1) {
      await page.getByRole('tab', { name: 'Feed' }).click()
      await expect(page.getByTestId('subscription_card')).toHaveCount(0)
      times.push(await page.getByRole('tab', { name: 'Care' }).evaluate(timeToShow))
      expect(await page.getByTestId('subscription_card').isVisible()).toBe(true)
    }
    expect(Math.min(...times)).toBeLessThan(100)
  })

  test('scrolls a page under the bar at 60 frames a second', async ({ app, page }) => {
    const browser = await open(app)
    await page.getByTestId('report_page').evaluate((view) => {
      const card = '<p style="height: 160px; margin: 16px; border-radius: 16px; box-shadow: 0 2px 16px #0002">'
      view.innerHTML = `<div style="overflow: auto">${card.repeat(200)}</div>`
    })
    const rates: number[] = []
    for (let swipe = 0; swipe < 3; swipe += 1) {
      const frames = page.evaluate(countFrames, 1000)
      const gesture = { x: 195, y: 500, yDistance: -3000, speed: 3000, gestureSourceType: 'mouse' } as const
      await browser.send('Input.synthesizeScrollGesture', gesture)
      rates.push(await frames)
    }
    expect(await page.getByTestId('report_page').evaluate((view) => view.firstElementChild?.scrollTop)).toBeGreaterThan(
      0,
    )
    expect(Math.max(...rates)).toBeGreaterThan(57)
  })
})

test('a long form on a slow phone takes each letter within a frame', async ({ app, page }) => {
  await app.signIn('nokit@velmor.example')
  await app.openExample('register_kit/ForWhoeverIsHere')
  await page.getByTestId('registerKitPage_firstNameInput').waitFor()
  const browser = await page.context().newCDPSession(page)
  await browser.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  for (const field of ['firstName', 'kitCode', 'phone']) {
    const input = page.getByTestId(`registerKitPage_${field}Input`)
    const rounds = [
      await input.evaluate(timeToType),
      await input.evaluate(timeToType),
      await input.evaluate(timeToType),
    ]
    expect(Math.min(...rounds), field).toBeLessThan(1000 / 60)
  }
})

/** Milliseconds that the app works on one letter, as a rule. */
async function timeToType(field: HTMLElement | SVGElement): Promise<number> {
  const times: number[] = []
  field.focus()
  for (let letter = 0; letter < 20; letter += 1) {
    await new Promise(requestAnimationFrame)
    const start = performance.now()
    document.execCommand('insertText', false, String(letter % 10))
    await Promise.resolve()
    document.body.getBoundingClientRect() // has the page laid out
    times.push(performance.now() - start)
  }
  return times.sort((a, b) => a - b)[10] ?? Number.NaN
}

/** Milliseconds from the tap on a tab until another page than before is drawn. */
async function timeToShow(tab: HTMLElement | SVGElement): Promise<number> {
  const pages = [...document.querySelectorAll('[data-testid$="_page"]')]
  const before = pages.find((view) => view.checkVisibility())
  const start = performance.now()
  tab.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  do await new Promise(requestAnimationFrame)
  while (before?.checkVisibility())
  return performance.now() - start
}

async function countFrames(milliseconds: number): Promise<number> {
  const start = performance.now()
  let frames = 0
  for (; performance.now() - start < milliseconds; frames += 1) await new Promise(requestAnimationFrame)
  return (frames * 1000) / (performance.now() - start)
}
