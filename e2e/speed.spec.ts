import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import type { CDPSession, Page } from '@playwright/test'
import { AppInBrowser, expect, test } from './app'
import { drawMenu, phoneThatSees } from './camera'

test.describe.configure({ mode: 'default' })

// A release prints nothing, and printing takes time while a test listens.
const printNothing = () => {
  console.debug = console.info = () => {}
}
test.beforeEach(({ page }) => page.addInitScript(printNothing))

/** Some machines, and some hours, are slower than others: only what takes twice as long as it should is a fault. */
const SLACK = 2
/** Milliseconds until a page is there: it seems to follow the finger. */
const SOON = 100
/** Milliseconds between two frames. */
const FRAME = 1000 / 60
/** Frames a second that people see. A page of plain boxes scrolls at 60 here. */
const SMOOTH = 50
/** The app itself answers so many times a second meanwhile: else the list would be blank where it is new. */
const AWAKE = 30
/** So long people look at a page, in milliseconds, before they tap again. */
const LOOK = 500

test('what runs before the first screen stays small', () => {
  const page = readFileSync('dist/web/index.html', 'utf8')
  const [, entry] = /<script src="([^"]+\/main-[^"]+)"/.exec(page) ?? []
  expect(gzipSync(readFileSync(`dist/web${entry}`)).length).toBeLessThan(350_000)
})

test('the first screen is there within 1.2 seconds on a slow phone', async ({ browser, sandbox }) => {
  const times: number[] = []
  // The best of three counts: this machine may have other things to do.
  for (let opening = 0; opening < 3; opening += 1) {
    // A browser keeps the compiled code of an app that it has opened before, but not for another context.
    const context = await browser.newContext()
    const page = await context.newPage()
    await page.addInitScript(printNothing)
    const phone = await context.newCDPSession(page)
    await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
    await new AppInBrowser(page, sandbox).open()
    await page.waitForFunction(() => window.phone?.events().filter((event) => 'screen' in event).length > 1)
    times.push(await page.evaluate(() => performance.now()))
    await context.close()
  }
  expect(Math.min(...times)).toBeLessThan(SLACK * 1200)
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

  test('shows the page of a tab with the tap, the first time, too', async ({ app, page }) => {
    const tabs = ['Feed', 'Profile', 'Shop', 'Reports']
    const openings: number[][] = []
    for (let opening = 0; opening < 3; opening += 1) {
      await open(app)
      const times: number[] = []
      for (const name of tabs) {
        await page.waitForTimeout(LOOK)
        times.push(await page.getByRole('tab', { name }).evaluate(timeToShow))
      }
      openings.push(times)
    }
    // The best of three counts.
    for (const index of tabs.keys()) {
      expect(Math.min(...openings.map((times) => times[index] ?? Number.NaN)), tabs[index]).toBeLessThan(SLACK * SOON)
    }
  })

  test('shows the home of Care with what it knew soon', async ({ app, page }) => {
    await app.signIn('care@velmor.example', 'care')
    await app.open({ app: 'care' })
    const tab = (name: string) => page.getByRole('tab', { name })
    await tab('Care').click()
    const supplements = page.getByTestId('care_card_vitamin')
    await supplements.waitFor()
    const browser = await page.context().newCDPSession(page)
    await browser.send('Emulation.setCPUThrottlingRate', { rate: 4 })
    const times: number[] = []
    for (let opening = 0; opening < 3; opening += 1) {
      await tab('Feed').click()
      await expect(supplements).toBeHidden()
      times.push(await tab('Care').evaluate(timeToShow))
      expect(await supplements.isVisible()).toBe(true)
    }
    expect(Math.min(...times)).toBeLessThan(SLACK * SOON)
  })

  test('scrolls 200 reports smoothly', async ({ app, page, sandbox }) => {
    const coverImage = `${sandbox.url}/photo.png`
    const reports = Array.from({ length: 200 }, (_, id) => ({
      status: 'INITIAL',
      Product: { id, key: `report-${id}`, name: `Report ${id}`, isNew: id % 5 === 0 },
      coverImage,
      hasSample: true,
    }))
    sandbox.levers.faults({ path: '/api/guest/report', body: { status: 'success', data: [{ reports }] } })
    const browser = await open(app)
    // Covers are photos, which cost less than the drawings of the sandbox.
    await page.route('**/photo.png', (route) => route.fulfill({ path: 'assets/images/register-kit.png' }))
    await page.getByRole('tab', { name: 'Reports' }).click()
    await page.getByTestId('reportPage_report_report-199').waitFor({ state: 'attached' })
    const swipes = [
      await swipe(browser, page, 3000),
      await swipe(browser, page, 3000),
      await swipe(browser, page, 3000),
    ]
    expect(await page.getByTestId('reportPage_list').evaluate((list) => list.scrollTop)).toBeGreaterThan(3000)
    expectSmooth(swipes)
  })

  test('has a shop of 500 products there soon, and scrolls it smoothly', async ({ app, page, sandbox }) => {
    sandbox.levers.state({ productCount: 500 })
    const list = page.getByTestId('marketplace_products')
    const times: number[] = []
    let browser = await open(app)
    for (let opening = 0; opening < 3; opening += 1) {
      if (opening > 0) browser = await open(app)
      await list.waitFor({ state: 'attached' })
      await page.waitForTimeout(LOOK)
      times.push(await page.getByRole('tab', { name: 'Shop' }).evaluate(timeToShow))
      expect(await list.isVisible()).toBe(true)
    }
    expect(Math.min(...times)).toBeLessThan(SLACK * SOON)

    const swipes: Swipe[] = []
    const sizes: number[] = []
    for (let round = 0; round < 6; round += 1) {
      await page.waitForTimeout(3000) // people look at what they have found
      sizes.push(await list.evaluate((view) => view.querySelectorAll('*').length))
      swipes.push(await swipe(browser, page, 3000))
    }
    expect(await list.evaluate((view) => view.scrollTop)).toBeGreaterThan(15_000)
    expectSmooth(swipes)
    expect(Math.max(...sizes)).toBeLessThan(2 * (sizes[0] ?? 0))
  })

  test('scrolls 500 posts smoothly, in memory that does not grow', async ({ app, page, sandbox }) => {
    sandbox.levers.state({ newsLength: 500 })
    const browser = await open(app)
    await page.route('**/cdn/{news,videos}/**', (route) => route.fulfill({ path: 'assets/images/register-kit.png' }))
    await page.getByRole('tab', { name: 'Feed' }).click()
    await page.getByTestId('newsfeedPage_feedItem_0').waitFor()
    const swipes: Swipe[] = []
    // More than a screen each second: nobody reads faster.
    for (let round = 0; round < 5; round += 1) swipes.push(await swipe(browser, page, 1000))
    expectSmooth(swipes)

    await browser.send('Emulation.setCPUThrottlingRate', { rate: 1 })
    const memory = async () => {
      await browser.send('HeapProfiler.collectGarbage')
      const { nodes } = await browser.send('Memory.getDOMCounters')
      const { usedSize } = await browser.send('Runtime.getHeapUsage')
      return { nodes, megabytes: usedSize / 1_000_000 }
    }
    const before = await memory()
    while (!(await page.getByText('You are all caught up').isVisible())) await scroll(browser, 20_000)
    const after = await memory()
    expect(after.nodes).toBeLessThan(before.nodes * 1.5)
    expect(after.megabytes).toBeLessThan(before.megabytes + 4)
  })
})

interface Swipe {
  /** Frames a second. */
  readonly shown: number
  readonly awake: number
}

const scroll = (browser: CDPSession, speed: number) =>
  browser.send('Input.synthesizeScrollGesture', {
    x: 195,
    y: 500,
    yDistance: -3000,
    speed,
    gestureSourceType: 'mouse',
  })

async function swipe(browser: CDPSession, page: Page, speed: number): Promise<Swipe> {
  const drawnAt: number[] = []
  const note = ({ value }: { readonly value: readonly object[] }) => {
    for (const event of value as readonly { name: string; ts: number }[]) {
      if (event.name === 'DrawFrame') drawnAt.push(event.ts / 1_000_000)
    }
  }
  browser.on('Tracing.dataCollected', note)
  const traceConfig = { includedCategories: ['disabled-by-default-devtools.timeline.frame'] }
  await browser.send('Tracing.start', { traceConfig, transferMode: 'ReportEvents' })
  const awake = page.evaluate(countFrames, 1000)
  await scroll(browser, speed)
  const isOver = new Promise<void>((resolve) => browser.once('Tracing.tracingComplete', () => resolve()))
  await browser.send('Tracing.end')
  await isOver
  browser.off('Tracing.dataCollected', note)
  const seconds = Math.max(...drawnAt) - Math.min(...drawnAt)
  return { shown: (drawnAt.length - 1) / seconds, awake: await awake }
}

function expectSmooth(swipes: readonly Swipe[]): void {
  expect(Math.max(...swipes.map(({ shown }) => shown))).toBeGreaterThan(SMOOTH)
  expect(Math.max(...swipes.map(({ awake }) => awake))).toBeGreaterThan(AWAKE)
}

test('the month turns at 60 frames a second on a slow phone', async ({ app, page }) => {
  await app.openExample('care_calendar/LongCycle', 'care')
  const name = page.getByRole('heading', { name: /20\d\d$/ })
  await name.waitFor()
  const phone = await page.context().newCDPSession(page)
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const rates: number[] = []
  for (const turn of ['Previous month', 'Previous month', 'Next month', 'Next month']) {
    const before = await name.textContent()
    await page.getByRole('button', { name: turn }).dispatchEvent('click')
    rates.push(await page.evaluate(countFrames, 300))
    await expect(name).not.toHaveText(before ?? '')
  }
  expect(Math.max(...rates)).toBeGreaterThan(SMOOTH)
})

test('a like on a slow phone shows at once, in a long feed too', async ({ app, page, sandbox }) => {
  sandbox.levers.state({ newsLength: 500 })
  await app.signIn('nokit@velmor.example')
  await app.open()
  await page.getByRole('tab', { name: 'Feed' }).click()
  const heart = page.getByTestId('newsfeedPage_feedItem_0_likeButton')
  await heart.waitFor()
  const browser = await page.context().newCDPSession(page)
  await browser.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const rounds = [await heart.evaluate(timeToLike), await heart.evaluate(timeToLike), await heart.evaluate(timeToLike)]
  expect(Math.min(...rounds)).toBeLessThan(SLACK * FRAME)
})

/** Milliseconds that the app works on a tap on the heart, as a rule. */
async function timeToLike(heart: HTMLElement | SVGElement): Promise<number> {
  const times: number[] = []
  for (let tap = 0; tap < 10; tap += 1) {
    await new Promise(requestAnimationFrame)
    const before = heart.ariaLabel
    const start = performance.now()
    heart.dispatchEvent(new MouseEvent('click', { bubbles: true }))
    await Promise.resolve()
    document.body.getBoundingClientRect() // has the page laid out
    times.push(heart.ariaLabel === before ? Number.POSITIVE_INFINITY : performance.now() - start)
  }
  return times.sort((a, b) => a - b)[5] ?? Number.NaN
}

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
    expect(Math.min(...rounds), field).toBeLessThan(FRAME)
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

test.describe('the Care quiz on a slow phone', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } })

  test('follows each tap with the next step within 100 ms', async ({ app, page, sandbox }) => {
    const steps = ['welcome', 'greeting', 'goals', 'order', 'result'] as const
    const openings: number[][] = []
    for (let opening = 0; opening < 3; opening += 1) {
      sandbox.levers.state({ careQuizSteps: [...steps] })
      await app.openExample('care_quiz/Quiz', 'care')
      const next = page.getByTestId('care_quiz_next')
      await next.waitFor()
      await page.waitForLoadState('networkidle')
      const phone = await page.context().newCDPSession(page)
      await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
      const times: number[] = []
      for (const step of steps.slice(0, -1)) {
        if (step === 'goals') await page.getByRole('checkbox').first().click()
        times.push(await next.evaluate(timeToNextStep))
        await expect(next).toHaveCount(1)
      }
      await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 })
      openings.push(times)
    }
    // The best of three counts.
    for (const [index, step] of steps.slice(0, -1).entries()) {
      expect(Math.min(...openings.map((times) => times[index] ?? Number.NaN)), step).toBeLessThan(SOON)
    }
  })
})

/** Milliseconds from the tap on its button until another step of the quiz is drawn. */
async function timeToNextStep(button: HTMLElement | SVGElement): Promise<number> {
  const start = performance.now()
  button.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  do await new Promise(requestAnimationFrame)
  while (document.querySelectorAll('[data-testid=care_quiz_next]').length < 2)
  return performance.now() - start
}

test('the checkout of Care opens each step within 100 ms on a slow phone', async ({ app, page }) => {
  await app.signIn('care@velmor.example', 'care')
  app.sandbox.levers.state({ care: { 'care@velmor.example': 'ended' } })
  const openings: number[][] = []
  for (let opening = 0; opening < 3; opening += 1) {
    await app.openExample('care_checkout/Purchase', 'care')
    const next = page.getByTestId('care_subscription_continue')
    await next.waitFor()
    await page.waitForLoadState('networkidle')
    const phone = await page.context().newCDPSession(page)
    await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
    // Her address is known.
    openings.push([await next.evaluate(timeToOpenStep), await next.evaluate(timeToOpenStep)])
    await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  }
  // The best of three counts.
  for (const [index, step] of ['address', 'payment'].entries()) {
    expect(Math.min(...openings.map((times) => times[index] ?? Number.NaN)), step).toBeLessThan(SOON)
  }
})

/** Milliseconds from the tap on its button until another step of the checkout is drawn. */
async function timeToOpenStep(button: HTMLElement | SVGElement): Promise<number> {
  const step = () => document.querySelector('[role=tab][aria-selected=true]')
  const before = step()
  const start = performance.now()
  button.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  do await new Promise(requestAnimationFrame)
  while (step() === before)
  return performance.now() - start
}

/** Milliseconds from the tap on a tab until another page than before is drawn. */
async function timeToShow(tab: HTMLElement | SVGElement): Promise<number> {
  const pages = [...document.querySelectorAll('[data-testid$="_page"]')]
  const before = pages.find((view) => view.checkVisibility({ visibilityProperty: true }))
  const start = performance.now()
  tab.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  do await new Promise(requestAnimationFrame)
  while (before?.checkVisibility({ visibilityProperty: true }))
  return performance.now() - start
}

test.describe('the scan of menus on a slow phone', () => {
  async function openCamera(app: AppInBrowser): Promise<CDPSession> {
    const { page } = app
    await app.signIn('member@velmor.example')
    const accepted = { isAcceptPrivacyVelmorScan: true, isAcceptTutorialVelmorScan: true }
    await app.keep({ 'velmor.preferences': JSON.stringify(accepted) })
    await app.open({ pace: 1 })
    await page.getByTestId('velmor_scan_button').click()
    await expect(page.getByTestId('scan_shutter')).toBeEnabled()
    const browser = await page.context().newCDPSession(page)
    await browser.send('Emulation.setCPUThrottlingRate', { rate: 4 })
    return browser
  }

  test('shows what the camera sees within a second, and a photo of 12 megapixels within half a second', async ({
    app,
    page,
  }, testInfo) => {
    const phone = await phoneThatSees(drawMenu(), page, testInfo, { width: 3000, height: 4000 })
    await openCamera(new AppInBrowser(phone, app.sandbox))
    const times: { camera: number; photo: number }[] = []
    for (let round = 0; round < 3; round += 1) {
      await phone.getByRole('button', { name: 'Close the camera' }).click()
      await phone.getByTestId('scan_shutter').waitFor({ state: 'detached' })
      const camera = await phone.getByTestId('velmor_scan_button').evaluate(timeToSee, 'video')
      await expect(phone.getByTestId('scan_shutter')).toBeEnabled()
      const photo = await phone.getByTestId('scan_shutter').evaluate(timeToSee, '[data-testid=scan_photo] img')
      times.push({ camera, photo })
      await phone.getByTestId('back_button').last().click()
      await phone.getByTestId('scan_photo').waitFor({ state: 'detached' })
    }
    await phone.close()
    expect(Math.min(...times.map(({ camera }) => camera))).toBeLessThan(1000)
    expect(Math.min(...times.map(({ photo }) => photo))).toBeLessThan(500)
  })

  test('draws 60 frames a second while it asks for the dishes', async ({ app, page, sandbox }, testInfo) => {
    sandbox.levers.state({ scanAnswers: ['QUEUED'] })
    const phone = await phoneThatSees(drawMenu(), page, testInfo, { width: 900, height: 1200 })
    await openCamera(new AppInBrowser(phone, app.sandbox))
    await phone.getByTestId('scan_shutter').click()
    await phone.getByTestId('scan_start').click()
    await phone.getByRole('progressbar', { name: 'Reading your menu' }).waitFor()
    const asks = () => sandbox.levers.requests('/api/ai/food-suggest/result').length
    const rates: number[] = []
    for (let second = 0; second < 4; second += 1) rates.push(await phone.evaluate(countFrames, 1500))
    expect(asks()).toBeGreaterThan(2)
    await phone.close()
    expect(Math.max(...rates)).toBeGreaterThan(SMOOTH)
  })
})

/** Milliseconds from a tap until this video or picture has something to show. */
async function timeToSee(button: HTMLElement | SVGElement, selector: string): Promise<number> {
  const start = performance.now()
  ;(button as HTMLElement).click()
  for (;;) {
    const shown = document.querySelector<HTMLVideoElement & HTMLImageElement>(selector)
    await new Promise(requestAnimationFrame)
    if (shown?.videoWidth || shown?.naturalWidth) return performance.now() - start
  }
}

async function countFrames(milliseconds: number): Promise<number> {
  const start = performance.now()
  let frames = 0
  for (; performance.now() - start < milliseconds; frames += 1) await new Promise(requestAnimationFrame)
  return (frames * 1000) / (performance.now() - start)
}
