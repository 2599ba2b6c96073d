import { test as base, expect, type Page, type Request } from '@playwright/test'
import { announcements } from '../sandbox/data/notifications'
import { password } from '../sandbox/data/people'
import { type Sandbox, startSandbox } from '../sandbox/server'
import { accountRecord } from '../sandbox/world/account_record'
import { newGuest } from '../sandbox/world/accounts'
import { mainProfileOf } from '../sandbox/world/profiles'
import type { Language } from '../src/core/language'
import type { Phone } from '../src/platform/phone'
import type { AppName } from '../src/session/build_settings'
import { findLayoutDifferences } from './phone_layout'

export const appLabels: Readonly<Record<AppName, string>> = { dna: 'DNA app', care: 'Care app' }

interface OpenOptions {
  readonly app?: AppName
  readonly link?: string
  /** Push message that the user taps to open the app. */
  readonly push?: object
  /** The app multiplies its fixed delays by this number. The default of 0 removes the delays. */
  readonly pace?: number
}

export class AppInBrowser {
  private readonly origin: string
  private readonly pending = new Set<Request>()
  private requestCount = 0

  constructor(
    readonly page: Page,
    readonly sandbox: Sandbox,
  ) {
    this.origin = `http://localhost:${sandbox.port}`
    page.on('request', (request) => {
      this.requestCount += 1
      if (/fetch|xhr|script/.test(request.resourceType())) this.pending.add(request)
    })
    page.on('requestfinished', (request) => this.pending.delete(request))
    page.on('requestfailed', (request) => this.pending.delete(request))
    // A reload cancels all pending requests.
    page.on('framenavigated', (frame) => frame === page.mainFrame() && this.pending.clear())
  }

  async open({ app = 'dna', link, push, pace = 0 }: OpenOptions = {}): Promise<void> {
    const query = new URLSearchParams({
      app,
      pace: `${pace}`,
      ...(link && { link }),
      ...(push && { push: JSON.stringify(push) }),
    })
    await this.page.goto(`${this.origin}/?${query}`)
  }

  /** Opens an example of the gallery: `app.openExample('dialogs/Questions')`. */
  async openExample(example: string, app: AppName = 'dna', language?: Language): Promise<void> {
    const query = new URLSearchParams({ pace: '0', app, ...(language && { language }) })
    await this.page.goto(`${this.origin}/gallery/${example}?${query}`)
  }

  /** Signs a member in. Call this before opening the app. */
  async signIn(username: string, app: AppName = 'dna'): Promise<void> {
    const reply = await fetch(`${this.sandbox.url}/api/users/sign-in`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ username, password, appName: app }),
    })
    const { data } = await reply.json()
    const { token, memberId } = data[0]
    // Store the profile, because the app needs it if the server is slow.
    const { profileId, kitId, kitCode, isPremium, careMemberId } = accountRecord(mainProfileOf({ memberId }))
    await this.writeStorage({
      'velmor.app_data': JSON.stringify({ memberId, username, profileId, kitId, kitCode, isPremium, careMemberId }),
      'velmor.secure.app_data_tokens': JSON.stringify({ token }),
    })
  }

  /** Starts a guest session. Call this before opening the app. */
  async startAsGuest(): Promise<void> {
    const { uuid, token } = newGuest()
    await this.writeStorage({
      'velmor.app_data': JSON.stringify({ publicAccountId: uuid }),
      'velmor.secure.app_data_tokens': JSON.stringify({ publicAccountToken: token }),
    })
  }

  async writeStorage(entries: Readonly<Record<string, string>>): Promise<void> {
    // Each origin has its own storage, so first open a small file of the app.
    await this.page.goto(`${this.origin}/metadata.json`)
    await this.page.evaluate((values) => {
      for (const [key, value] of Object.entries(values)) localStorage.setItem(key, value)
    }, entries)
  }

  readStorage(): Promise<Record<string, string>> {
    return this.page.evaluate(() => ({ ...localStorage }))
  }

  /**
   * Calls a function with the simulated phone: `app.phone((phone) => phone.back())`.
   *
   * The function runs in the browser, so it can't access variables of the test. Pass a value as the second argument:
   * `app.phone((phone, url) => phone.openLink(url), link)`.
   */
  phone<Answer, Value = undefined>(action: (phone: Phone, value: Value) => Answer, value?: Value): Promise<Answer> {
    return this.page.evaluate(`(${action})(window.phone, ${JSON.stringify(value)})`)
  }

  async restart(): Promise<void> {
    await Promise.all([this.page.waitForEvent('load'), this.page.evaluate(() => window.phone.restart())])
  }

  /** Returns the analytics names of all screens since the start, except the tabs of the dashboard. */
  screens(): Promise<unknown[]> {
    return this.phone((phone) =>
      phone
        .events()
        .flatMap((event) => ('screen' in event ? [event.screen] : []))
        .filter((screen) => !/_tab$/.test(String(screen))),
    )
  }

  events(): Promise<unknown[]> {
    return this.phone((phone) => phone.events().flatMap((event) => ('event' in event ? [event.event] : [])))
  }

  /** Waits until this screen is open. May miss screens that redirect, because they close quickly. */
  async expectScreen(name: string | RegExp): Promise<void> {
    const expected = typeof name === 'string' ? name : expect.stringMatching(name)
    await expect.poll(async () => (await this.screens()).at(-1)).toEqual(expected)
  }

  async expectFirstScreen(name: string): Promise<void> {
    const expected = ['splash_screen', name]
    await expect.poll(() => this.screens()).toEqual(expected)
    await this.settle()
    expect(await this.screens()).toEqual(expected)
  }

  /**
   * Waits until the app has processed all responses and accepts taps. Call this before checking that something does not
   * happen.
   *
   * Does not wait for timers. Fails if the clock is stopped, or if the test holds a request.
   */
  async settle(): Promise<void> {
    await expect(async () => {
      const before = this.requestCount
      expect(this.pending.size).toBe(0)
      await this.page.evaluate(async () => {
        for (let frame = 0; frame < 5; frame += 1) {
          await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
        }
      })
      expect(this.requestCount).toBe(before)
      expect(await this.page.getByTestId('double_tap_guard').count()).toBe(0)
    }).toPass({ timeout: 60_000 })
  }
}

export function resetSandbox({ controls }: Sandbox): void {
  controls.reset()
  // The dialogs of unseen announcements would block most journeys.
  controls.changeState({ seenAnnouncements: { 'push-token-of-this-browser': announcements.map(({ id }) => id) } })
}

interface TestFixtures {
  readonly app: AppInBrowser
}

interface WorkerFixtures {
  readonly sandbox: Sandbox
}

export const test = base.extend<TestFixtures, WorkerFixtures>({
  sandbox: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright requires an object pattern for a fixture's dependencies
    async ({}, use) => {
      const sandbox = await startSandbox({ webBuild: 'dist/web' })
      await use(sandbox)
      await sandbox.close()
    },
    { scope: 'worker' },
  ],
  app: async ({ page, sandbox }, use) => {
    resetSandbox(sandbox)
    await use(new AppInBrowser(page, sandbox))
    // Each journey also checks that its last page has the same layout on phones.
    if (test.info().status === 'passed') expect(await findLayoutDifferences(page)).toEqual([])
  },
})

export { expect }

interface Point {
  readonly x: number
  readonly y: number
}

export async function swipe(page: Page, from: Point, to: Point): Promise<void> {
  // After a screen change, the invisible overlay `double_tap_guard` blocks touches for a moment.
  await expect(page.getByTestId('double_tap_guard')).toHaveCount(0)
  const browser = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    browser.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', from)
  // Send more moves than necessary, because a busy browser skips some.
  for (let step = 1; step <= 10; step += 1) {
    await touch('touchMove', { x: from.x + ((to.x - from.x) * step) / 10, y: from.y + ((to.y - from.y) * step) / 10 })
  }
  await touch('touchEnd')
}

/**
 * Stops the browser's clock, so that the next taps happen at the same time. Call `page.clock.install()` before opening
 * the app.
 */
export async function stopClock(page: Page): Promise<void> {
  // `pauseAt` fails if the time has already passed, so pass a later time.
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 60_000))
}
