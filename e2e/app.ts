import { test as base, expect, type Page, type Request } from '@playwright/test'
import { announcements } from '../sandbox/data/notifications'
import { password } from '../sandbox/data/people'
import { type Sandbox, startSandbox } from '../sandbox/server'
import { accountOf } from '../sandbox/world/account_record'
import { newGuest } from '../sandbox/world/accounts'
import { mainProfileOf } from '../sandbox/world/profiles'
import type { Phone } from '../src/platform/phone'
import type { AppName } from '../src/session/build_settings'

interface Opening {
  readonly app?: AppName
  /** The link that opens the app. */
  readonly link?: string
  /** The message whose tap opens the app. */
  readonly push?: object
  /** Factor on the fixed waits, which are left out by default. */
  readonly pace?: number
}

/** The app in a browser the size of a phone, with operator's servers of its own. */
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
    // Not every request that a reload cancels is reported as failed.
    page.on('framenavigated', (frame) => frame === page.mainFrame() && this.pending.clear())
  }

  async open({ app = 'dna', link, push, pace = 0 }: Opening = {}): Promise<void> {
    const query = new URLSearchParams({
      app,
      pace: `${pace}`,
      ...(link && { link }),
      ...(push && { push: JSON.stringify(push) }),
    })
    await this.page.goto(`${this.origin}/?${query}`)
  }

  /** Opens an example of the gallery: `app.openExample('dialogs/Questions')`. */
  async openExample(example: string, app: AppName = 'dna', language?: string): Promise<void> {
    const query = new URLSearchParams({ pace: '0', app, ...(language && { language }) })
    await this.page.goto(`${this.origin}/gallery/${example}?${query}`)
  }

  /** Signs somebody in at the servers, and leaves in the browser what the app keeps of that. */
  async signIn(username: string, app: AppName = 'dna'): Promise<void> {
    const reply = await fetch(`${this.sandbox.url}/api/users/sign-in`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ username, password, appName: app }),
    })
    const { data } = await reply.json()
    const { token, memberId } = data[0]
    // Where the servers are slow, the app starts with what it knows.
    const { profileId, kitId, kitCode, isPremium, careMemberId } = accountOf(mainProfileOf({ memberId }))
    await this.keep({
      'velmor.app_data': JSON.stringify({ memberId, username, profileId, kitId, kitCode, isPremium, careMemberId }),
      'velmor.secure.app_data_tokens': JSON.stringify({ token }),
    })
  }

  /** Somebody has looked around without an account before. */
  async startAsGuest(): Promise<void> {
    const { uuid, token } = newGuest()
    await this.keep({
      'velmor.app_data': JSON.stringify({ publicAccountId: uuid }),
      'velmor.secure.app_data_tokens': JSON.stringify({ publicAccountToken: token }),
    })
  }

  /** Writes into the store of the browser before the app opens. */
  async keep(texts: Readonly<Record<string, string>>): Promise<void> {
    // Any file of the app's origin but the icon, which playwright refuses to load while calls are held.
    await this.page.goto(`${this.origin}/metadata.json`)
    await this.page.evaluate((all) => {
      for (const [name, text] of Object.entries(all)) localStorage.setItem(name, text)
    }, texts)
  }

  /** What the app keeps on the phone, under the names of its stores. */
  kept(): Promise<Record<string, string>> {
    return this.page.evaluate(() => ({ ...localStorage }))
  }

  /**
   * Something happens to the phone, or it is asked something: `app.phone((phone) => phone.back())`. What is known only
   * here comes after it: `app.phone((phone, url) => phone.openLink(url), link)`.
   */
  phone<Answer, Value = undefined>(action: (phone: Phone, value: Value) => Answer, value?: Value): Promise<Answer> {
    return this.page.evaluate(`(${action})(window.phone, ${JSON.stringify(value)})`)
  }

  /** The app is killed and opened anew. */
  async restart(): Promise<void> {
    await Promise.all([this.page.waitForEvent('load'), this.page.evaluate(() => window.phone.restart())])
  }

  /** The screens shown since the app was opened, in order, by their names in analytics; without tabs of the dashboard. */
  screens(): Promise<unknown[]> {
    return this.phone((phone) =>
      phone
        .events()
        .flatMap((event) => ('screen' in event ? [event.screen] : []))
        .filter((screen) => !/_tab$/.test(String(screen))),
    )
  }

  /** The names of the events that analytics has heard of, in order. */
  events(): Promise<unknown[]> {
    return this.phone((phone) => phone.events().flatMap((event) => ('event' in event ? [event.event] : [])))
  }

  /** The app gets to this screen, and stays there: one that it only passes through may be gone before anybody looks. */
  async expectScreen(name: string | RegExp): Promise<void> {
    const wanted = typeof name === 'string' ? name : expect.stringMatching(name)
    await expect.poll(async () => (await this.screens()).at(-1)).toEqual(wanted)
  }

  /** The app opens on this screen, and no other one has flashed up on the way. */
  async expectFirstScreen(name: string): Promise<void> {
    const all = ['splash_screen', name]
    await expect.poll(() => this.screens()).toEqual(all)
    // A second thought of the app would come with the answers of the servers.
    await this.settle()
    expect(await this.screens()).toEqual(all)
  }

  /**
   * Waits until all requests are answered, the app has dealt with the answers, and takes taps again: before a check
   * that nothing more happens, a change that only the next request should meet, or a tap in an iframe after a change of
   * the screen, which Playwright doesn't repeat. It does not wait for timers (`page.clock` runs those), and can't be
   * used while the clock stands still or a request is held.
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
      expect(await this.page.getByTestId('haste_guard').count()).toBe(0)
    }).toPass({ timeout: 60_000 })
  }
}

/** Puts the sandbox back to its first day. */
export function resetSandbox({ levers }: Sandbox): void {
  levers.reset()
  // What the operator announces would stand in the way of most journeys.
  levers.state({ seenAnnouncements: { 'push-token-of-this-browser': announcements.map(({ id }) => id) } })
}

interface OfTest {
  readonly app: AppInBrowser
}

interface OfWorker {
  readonly sandbox: Sandbox
}

export const test = base.extend<OfTest, OfWorker>({
  sandbox: [
    // biome-ignore lint/correctness/noEmptyPattern: playwright reads the names of what a fixture needs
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
  },
})

export { expect }

interface Point {
  readonly x: number
  readonly y: number
}

/** With a finger. */
export async function swipe(page: Page, from: Point, to: Point): Promise<void> {
  // Taps wait by themselves until the page in front listens.
  await expect(page.getByTestId('haste_guard')).toHaveCount(0)
  const browser = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    browser.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', from)
  // A busy browser leaves some of them out.
  for (let step = 1; step <= 10; step += 1) {
    await touch('touchMove', { x: from.x + ((to.x - from.x) * step) / 10, y: from.y + ((to.y - from.y) * step) / 10 })
  }
  await touch('touchEnd')
}

/**
 * Stops the browser's clock a minute from now, so that taps follow each other quickly on a slow machine, too. Needs
 * `page.clock.install()` before the app opens.
 */
export async function stopClock(page: Page): Promise<void> {
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 60_000))
}
