import { readdirSync } from 'node:fs'
import AxeBuilder from '@axe-core/playwright'
import type { Page, Request } from '@playwright/test'
import { expect, test } from './app'

declare global {
  interface Window {
    /** How often the document has changed since it was last looked at. */
    changes: number
  }
}

/** Lets the browser's clock run for some milliseconds. */
type Run = (time: number) => Promise<void>

const families = readdirSync('gallery/examples').map((file) => file.replace('.tsx', ''))
const showsFailure = ['LoadFailed', 'Missing']
const screen = { width: 390, height: 844 }

for (const family of families) {
  test(`nothing is cut, missing or broken among the examples of ${family}`, async ({ app, page }) => {
    const faults: string[] = []
    const noteError = (error: Error) => void faults.push(`${page.url()}: ${error.message}`)
    page.on('pageerror', noteError)
    // Playwright reports here what timers throw.
    const run: Run = (time) => page.clock.runFor(time).catch(noteError)
    await app.signIn('member@velmor.example')
    const lookAt = await prepareInspection(page, run)
    await app.openExample(family)
    await lookAt('a')
    const examples = await page.getByRole('link').allTextContents()
    expect(examples).not.toEqual([])
    test.setTimeout(60_000 + examples.length * 20_000)

    for (const language of ['en', 'th', 'zh-HK']) {
      for (const example of examples) {
        const address = `/gallery/${family}/${example}?language=${language}`
        // Opening the app anew for each would take most of the time.
        await page.evaluate((next) => {
          history.pushState(null, '', next)
          dispatchEvent(new PopStateEvent('popstate'))
        }, address)
        const view = `[data-testid="${address}"]`
        let seen = await lookAt(view)
        const isTall = seen.height > screen.height
        if (isTall) {
          await page.setViewportSize({ ...screen, height: seen.height })
          seen = await lookAt(view)
        }
        await page.screenshot({ path: `${test.info().project.outputDir}/gallery/${language}/${family}-${example}.png` })
        const found = [...seen.faults]
        if (seen.hasFailed && !showsFailure.includes(example)) found.push('what it shows did not load')
        // These are the same in all languages, and take the longest to find.
        if (language === 'en') found.push(...(await barriersIn(page, run)))
        faults.push(...found.map((fault) => `${address}: ${fault}`))
        if (isTall) await page.setViewportSize(screen)
      }
    }
    // The last example may throw an error late, too.
    await run(3000)
    expect(faults).toEqual([])
  })
}

/**
 * Stops the browser's clock, and returns a function that looks at a view once it is complete: all requests have ended,
 * and nothing has changed for 300 ms of that clock. A view that keeps changing or has a fault gets 3 seconds. As the
 * clock runs only in there, none of this depends on the speed of the machine.
 */
async function prepareInspection(page: Page, run: Run) {
  const requests: Request[] = []
  page.on('request', (request) => requests.push(request))
  await page.addInitScript(() => {
    window.changes = 0
    new MutationObserver((changes) => {
      window.changes += changes.length
    }).observe(document, { subtree: true, childList: true, attributes: true, characterData: true })
  })
  // Playwright can only stop it at a time that is still to come.
  await page.clock.install({ time: Date.now() - 60_000 })
  await page.clock.pauseAt(Date.now())

  return async (selector: string) => {
    for (let round = 1; ; round += 1) {
      for (const request of requests.splice(0)) await (await request.response())?.finished()
      await run(300)
      const seen = await page.evaluate(inspect, selector)
      const isComplete = !seen.hasChanged && requests.length === 0
      if ((isComplete && seen.faults.length === 0) || round === 10) return seen
    }
  }
}

/** Runs in the browser. Finds texts that don't fit or have no translation, and pictures that are not there. */
async function inspect(selector: string) {
  await document.fonts.ready
  const transitions = document.getAnimations().filter((it) => it.effect?.getComputedTiming().endTime !== Infinity)
  for (const transition of transitions) transition.finish()
  const hasChanged = transitions.length > 0 || window.changes > 0
  window.changes = 0

  const view = document.querySelector(selector)
  const faults = view ? [] : ['it does not open']
  const scrollsSideways = (element: Element | null): boolean =>
    element !== null &&
    ((getComputedStyle(element).overflowX === 'auto' && element.scrollWidth > element.clientWidth) ||
      scrollsSideways(element.parentElement))
  for (const element of document.querySelectorAll<HTMLElement>('#root *')) {
    const text = [...element.childNodes].map((node) => (node.nodeType === 3 ? node.nodeValue : '')).join('')
    if (element instanceof HTMLImageElement && element.complete && element.naturalWidth === 0) {
      faults.push(`no picture at ${element.src}`)
    }
    const isBesideTheScreen = element.closest('[inert]') !== null
    if (!text.trim() || !element.checkVisibility() || isBesideTheScreen) continue
    const { left, right } = element.getBoundingClientRect()
    const isCut = getComputedStyle(element).overflowX === 'hidden' && element.scrollWidth > element.clientWidth + 1
    const isOutside = left < -1 || right > innerWidth + 1
    if (isCut || (isOutside && !scrollsSideways(element))) faults.push(`"${text}" is cut`)
    if (/^[a-z]\w*(\.\w+)+$/.test(text)) faults.push(`"${text}" is not translated`)
  }
  const signs = [...document.querySelectorAll('[data-testid="load_failed"]')]
  const hasFailed = signs.some((sign) => sign.checkVisibility())
  return { hasChanged, hasFailed, faults, height: view?.scrollHeight ?? 0 }
}

/** What stands in the way of people who see little or nothing, or use no mouse. */
async function barriersIn(page: Page, run: Run): Promise<string[]> {
  // The page keeps axe, which is large, from the first time on.
  const isLoaded = await page.evaluate(() => 'axe' in window)
  // An example is a piece of a page, so it has no landmarks.
  const axe = new AxeBuilder({ page, ...(isLoaded && { axeSource: 'null' }) })
    .options({ iframes: false, resultTypes: ['violations'] })
    .disableRules('region')
  // Else each run would open a page of its own.
  const analysis = axe.setLegacyMode().analyze()
  let isRunning = true
  const end = () => {
    isRunning = false
  }
  analysis.then(end, end)
  // It uses timers.
  while (isRunning) await run(1)
  const { violations } = await analysis
  return violations.flatMap(({ nodes }) => nodes.map(({ failureSummary, html }) => `${failureSummary}\n${html}`))
}
