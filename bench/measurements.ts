import type { AppInBrowser } from '../e2e/app'
import { countFrames, swipe, timeToHandle, timeUntilChange } from './timing'

export interface Figure {
  readonly name: string
  readonly value: number
  /** The longest acceptable time, or the lowest acceptable frame rate. */
  readonly goal: number
  readonly unit: 'ms' | 'frames/s'
}

const time = (name: string, goal: number, value: number): Figure => ({ name, value, goal, unit: 'ms' })
const rate = (name: string, goal: number, value: number): Figure => ({ name, value, goal, unit: 'frames/s' })

const IMMEDIATE_MS = 100
const FRAME_MS = 1000 / 60
const SMOOTH_FPS = 50
const TIME_BETWEEN_TAPS_MS = 500
/** Buttons that spend something accept taps after one second. */
const FADE_IN_MS = 1100

/** Each measurement starts in a new browser window. */
export const measurements: Readonly<Record<string, (app: AppInBrowser) => Promise<readonly Figure[]>>> = {
  'first screen': async (app) => {
    await app.open()
    await app.page.waitForFunction(() => window.phone?.events().filter((event) => 'screen' in event).length > 1)
    return [time('first screen', 1200, await app.page.evaluate(() => performance.now()))]
  },

  tabs: async (app) => {
    await openDashboard(app)
    const figures: Figure[] = []
    for (const name of ['Feed', 'Profile', 'Shop', 'Reports']) {
      await app.page.waitForTimeout(TIME_BETWEEN_TAPS_MS)
      figures.push(time(`tab ${name}, first time`, IMMEDIATE_MS, await timeUntilChange(tab(app, name), visiblePage)))
    }
    return figures
  },

  'Care home': async (app) => {
    await app.signIn('care@velmor.example', 'care')
    await app.open({ app: 'care' })
    await tab(app, 'Care').click()
    const card = app.page.getByTestId('care_card_vitamin')
    await card.waitFor()
    await tab(app, 'Feed').click()
    await card.waitFor({ state: 'hidden' })
    const isCardVisible = () =>
      document.querySelector('[data-testid=care_card_vitamin]')?.checkVisibility({ visibilityProperty: true })
    return [
      time(
        'Care home with its cards, second time',
        IMMEDIATE_MS,
        await timeUntilChange(tab(app, 'Care'), isCardVisible),
      ),
    ]
  },

  reports: async (app) => {
    const reports = Array.from({ length: 200 }, (_, id) => ({
      status: 'INITIAL',
      Product: { id, key: `report-${id}`, name: `Report ${id}`, isNew: id % 5 === 0 },
      coverImage: `${app.sandbox.url}/photo.png`,
      hasSample: true,
    }))
    app.sandbox.controls.addFaults({ path: '/api/guest/report', body: { status: 'success', data: [{ reports }] } })
    await openDashboard(app)
    await replaceImages(app, '**/photo.png')
    await tab(app, 'Reports').click()
    await app.page.getByTestId('reportPage_report_report-199').waitFor({ state: 'attached' })
    return scroll(app, '200 reports', 'reportPage_list', 3000)
  },

  products: async (app) => {
    app.sandbox.controls.changeState({ productCount: 500 })
    await openDashboard(app)
    await app.page.getByTestId('marketplace_products').waitFor({ state: 'attached' })
    await app.page.waitForTimeout(TIME_BETWEEN_TAPS_MS)
    const isListVisible = () =>
      document.querySelector('[data-testid=marketplace_products]')?.checkVisibility({ visibilityProperty: true })
    const opening = await timeUntilChange(tab(app, 'Shop'), isListVisible)
    await app.page.waitForTimeout(6 * TIME_BETWEEN_TAPS_MS)
    return [
      time('500 products, open', IMMEDIATE_MS, opening),
      ...(await scroll(app, '500 products', 'marketplace_products', 3000)),
    ]
  },

  posts: async (app) => {
    app.sandbox.controls.changeState({ postCount: 500 })
    await openDashboard(app)
    await replaceImages(app, '**/cdn/{news,videos}/**')
    await tab(app, 'Feed').click()
    await app.page.getByTestId('newsfeedPage_feedItem_0').waitFor()
    // Users read posts, so they scroll them more slowly than other lists.
    return scroll(app, '500 posts', 'newsfeedPage_list', 1000)
  },

  calendar: async (app) => {
    await app.openExample('care_calendar/LongCycle', 'care')
    const name = app.page.getByRole('heading', { name: /20\d\d$/ })
    const before = await name.textContent()
    await app.page.getByRole('button', { name: 'Previous month' }).dispatchEvent('click')
    const frames = await countFrames(app.page, 300)
    await app.page.getByRole('heading', { name: before ?? '' }).waitFor({ state: 'detached' })
    return [rate('calendar, turn the month', SMOOTH_FPS, frames)]
  },

  like: async (app) => {
    app.sandbox.controls.changeState({ postCount: 500 })
    await app.signIn('nokit@velmor.example')
    await app.open()
    await tab(app, 'Feed').click()
    const heart = app.page.getByTestId('newsfeedPage_feedItem_0_likeButton')
    const tap = (view: HTMLElement) => view.click()
    return [time('like a post', FRAME_MS, await timeToHandle(heart, tap, (view) => view.ariaLabel))]
  },

  typing: async (app) => {
    await app.signIn('nokit@velmor.example')
    await app.openExample('register_kit/ForMember')
    const figures: Figure[] = []
    for (const field of ['firstName', 'kitCode', 'phone']) {
      const input = app.page.getByTestId(`registerKitPage_${field}Input`)
      await input.fill('') // so that the new letters don't exceed the maximum length
      const type = () => document.execCommand('insertText', false, '1')
      const value = (view: HTMLInputElement) => view.value
      figures.push(time(`type a letter, ${field}`, FRAME_MS, await timeToHandle(input, type, value)))
    }
    return figures
  },

  quiz: async (app) => {
    const steps = ['welcome', 'greeting', 'goals', 'order', 'result'] as const
    app.sandbox.controls.changeState({ careQuizSteps: [...steps] })
    await app.openExample('care_quiz/Quiz', 'care')
    const next = app.page.getByTestId('care_quiz_next')
    await next.waitFor()
    await app.page.waitForLoadState('networkidle')
    const figures: Figure[] = []
    for (const step of steps.slice(0, -1)) {
      if (step === 'goals') await app.page.getByRole('checkbox').first().click()
      // During the transition, the page contains the buttons of both steps.
      const buttonCount = () => document.querySelectorAll('[data-testid=care_quiz_next]').length
      figures.push(time(`Care quiz, after ${step}`, IMMEDIATE_MS, await timeUntilChange(next, buttonCount)))
      await app.page.waitForFunction(() => document.querySelectorAll('[data-testid=care_quiz_next]').length === 1)
    }
    return figures
  },

  checkout: async (app) => {
    await app.signIn('care@velmor.example', 'care')
    app.sandbox.controls.changeState({ care: { 'care@velmor.example': 'ended' } })
    await app.openExample('care_checkout/Purchase', 'care')
    const next = app.page.getByTestId('care_subscription_continue')
    await next.waitFor()
    await app.page.waitForLoadState('networkidle')
    const currentStep = () => document.querySelector('[role=tab][aria-selected=true]')
    return [
      time('Care checkout, to the address', IMMEDIATE_MS, await timeUntilChange(next, currentStep)),
      time('Care checkout, to the payment', IMMEDIATE_MS, await timeUntilChange(next, currentStep)),
    ]
  },

  camera: async (app) => {
    await openScan(app)
    const { page } = app
    const open = page.getByTestId('velmor_scan_button')
    const shutter = page.getByTestId('scan_shutter')
    await open.click()
    await shutter.click({ trial: true }) // waits until the button is enabled
    await page.getByRole('button', { name: 'Close the camera' }).click()
    await shutter.waitFor({ state: 'detached' })
    const camera = await timeUntilChange(open, () => Boolean(document.querySelector('video')?.videoWidth))
    await shutter.click({ trial: true })
    const hasPhoto = () =>
      Boolean(document.querySelector<HTMLImageElement>('[data-testid=scan_photo] img')?.naturalWidth)
    const photo = await timeUntilChange(shutter, hasPhoto)
    return [time('camera, first picture', 1000, camera), time('camera, photo of 12 megapixels', 500, photo)]
  },

  'menu scan': async (app) => {
    app.sandbox.controls.changeState({ scanResults: ['QUEUED'] })
    await openScan(app)
    await app.page.getByTestId('velmor_scan_button').click()
    await app.page.getByTestId('scan_shutter').click()
    const start = app.page.getByTestId('scan_start')
    await start.waitFor()
    await app.page.waitForTimeout(FADE_IN_MS)
    await start.click()
    await app.page.getByRole('progressbar', { name: 'Reading your menu' }).waitFor()
    return [rate('menu scan, wait for the dishes', SMOOTH_FPS, await countFrames(app.page, 3000))]
  },
}

const tab = (app: AppInBrowser, name: string) => app.page.getByRole('tab', { name })

const visiblePage = () =>
  [...document.querySelectorAll('[data-testid$="_page"]')].find((view) =>
    view.checkVisibility({ visibilityProperty: true }),
  )

async function openDashboard(app: AppInBrowser): Promise<void> {
  await app.startAsGuest()
  await app.open()
  await app.page.getByTestId('navigation_bar').waitFor()
  await app.page.waitForLoadState('networkidle')
}

/** Replaces the sandbox's SVG images with a PNG image, which the browser draws faster. */
const replaceImages = (app: AppInBrowser, urlPattern: string) =>
  app.page.route(urlPattern, (route) => route.fulfill({ path: 'assets/images/register-kit.png' }))

async function scroll(app: AppInBrowser, name: string, list: string, speed: number): Promise<readonly Figure[]> {
  const { drawnFps, scriptFps } = await swipe(app.page.getByTestId(list), speed)
  return [rate(`${name}, scroll`, SMOOTH_FPS, drawnFps), rate(`${name}, respond while scrolling`, 30, scriptFps)]
}

async function openScan(app: AppInBrowser): Promise<void> {
  await app.signIn('member@velmor.example')
  const accepted = { isAcceptPrivacyVelmorScan: true, isAcceptTutorialVelmorScan: true }
  await app.writeStorage({ 'velmor.preferences': JSON.stringify(accepted) })
  await app.open({ pace: 1 })
  await app.page.getByTestId('velmor_scan_button').waitFor()
}
