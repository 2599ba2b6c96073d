import { readdirSync } from 'node:fs'
import AxeBuilder from '@axe-core/playwright'
import type { Page, Request } from '@playwright/test'
import { languages } from '../src/core/language'
import { expect, test } from './app'
import { findLayoutDifferences } from './phone_layout'

declare global {
  interface Window {
    /** Number of DOM changes since the last inspection. */
    changes: number
  }
}

type AdvanceClock = (milliseconds: number) => Promise<void>

const families = readdirSync('gallery/examples').map((file) => file.replace('.tsx', ''))
const failureExamples = ['LoadFailed', 'Missing']
const screen = { width: 390, height: 844 }

for (const family of families) {
  test(`shows the gallery examples in ${family}.tsx without errors, cut-off texts or accessibility problems`, async ({
    app,
    page,
  }) => {
    const faults: string[] = []
    const noteError = (error: Error) => void faults.push(`${page.url()}: ${error.message}`)
    page.on('pageerror', noteError)
    // `runFor` rejects if a timer of the page throws an error.
    const advanceClock: AdvanceClock = (milliseconds) => page.clock.runFor(milliseconds).catch(noteError)
    await app.signIn('member@velmor.example')
    const inspectView = await prepareInspection(page, advanceClock)
    await app.openExample(family)
    await inspectView('a')
    const examples = await page.getByRole('link').allTextContents()
    expect(examples).not.toEqual([])
    test.setTimeout(60_000 + examples.length * 20_000)

    for (const language of languages) {
      for (const example of examples) {
        const address = `/gallery/${family}/${example}?language=${language}`
        // Open the example without a reload, because reloads are slow.
        await page.evaluate((next) => {
          history.pushState(null, '', next)
          dispatchEvent(new PopStateEvent('popstate'))
        }, address)
        const view = `[data-testid="${address}"]`
        let result = await inspectView(view)
        const isTall = result.height > screen.height
        if (isTall) {
          await page.setViewportSize({ ...screen, height: result.height })
          result = await inspectView(view)
        }
        await page.screenshot({ path: `${test.info().project.outputDir}/gallery/${language}/${family}-${example}.png` })
        const found = [...result.faults, ...(await findLayoutDifferences(page))]
        if (result.hasFailed && !failureExamples.includes(example)) found.push('the content did not load')
        // This check is slow, so run it in one language only.
        if (language === 'en') found.push(...(await findAccessibilityProblems(page, advanceClock)))
        faults.push(...found.map((fault) => `${address}: ${fault}`))
        if (isTall) await page.setViewportSize(screen)
      }
    }
    await advanceClock(3000)
    expect(faults).toEqual([])
  })
}

/**
 * Stops the browser's clock, and returns a function that inspects a view.
 *
 * The function advances the clock until the view no longer changes. The result therefore does not depend on the speed
 * of the computer.
 */
async function prepareInspection(page: Page, advanceClock: AdvanceClock) {
  const requests: Request[] = []
  page.on('request', (request) => requests.push(request))
  await page.addInitScript(() => {
    window.changes = 0
    new MutationObserver((changes) => {
      window.changes += changes.length
    }).observe(document, { subtree: true, childList: true, attributes: true, characterData: true })
  })
  // The clock must start before the time that `pauseAt` receives.
  await page.clock.install({ time: Date.now() - 60_000 })
  await page.clock.pauseAt(Date.now())

  return async (selector: string) => {
    for (let round = 1; ; round += 1) {
      for (const request of requests.splice(0)) await (await request.response())?.finished()
      await advanceClock(300)
      const result = await page.evaluate(inspect, selector)
      const isComplete = !result.hasChanged && requests.length === 0
      if ((isComplete && result.faults.length === 0) || round === 10) return result
    }
  }
}

/** Finds cut or untranslated texts, and images that did not load. */
async function inspect(selector: string) {
  await document.fonts.ready
  const transitions = document.getAnimations().filter(({ effect }) => effect?.getComputedTiming().endTime !== Infinity)
  for (const transition of transitions) transition.finish()
  const hasChanged = transitions.length > 0 || window.changes > 0
  window.changes = 0

  const view = document.querySelector(selector)
  const faults = view ? [] : ['the example does not open']
  const scrollsSideways = (element: Element | null): boolean =>
    element !== null &&
    ((getComputedStyle(element).overflowX === 'auto' && element.scrollWidth > element.clientWidth) ||
      scrollsSideways(element.parentElement))
  for (const element of document.querySelectorAll<HTMLElement>('#root *')) {
    const text = [...element.childNodes].map((node) => (node.nodeType === 3 ? node.nodeValue : '')).join('')
    if (element instanceof HTMLImageElement && element.complete && element.naturalWidth === 0) {
      faults.push(`${element.src} did not load`)
    }
    const isInert = element.closest('[inert]') !== null
    if (!text.trim() || !element.checkVisibility() || isInert) continue
    const { left, right } = element.getBoundingClientRect()
    const isCut = getComputedStyle(element).overflowX === 'hidden' && element.scrollWidth > element.clientWidth + 1
    const isOutside = left < -1 || right > innerWidth + 1
    if (isCut || (isOutside && !scrollsSideways(element))) faults.push(`"${text}" is cut`)
    if (/^[a-z]\w*(\.\w+)+$/.test(text)) faults.push(`"${text}" is not translated`)
  }
  const messages = [...document.querySelectorAll('[data-testid="load_failed"]')]
  const hasFailed = messages.some((message) => message.checkVisibility())
  return { hasChanged, hasFailed, faults, height: view?.scrollHeight ?? 0 }
}

async function findAccessibilityProblems(page: Page, advanceClock: AdvanceClock): Promise<string[]> {
  // The script of Axe is large, so inject it only once.
  const isLoaded = await page.evaluate(() => 'axe' in window)
  // The rule `region` is for complete pages. The examples are only parts of pages.
  const axe = new AxeBuilder({ page, ...(isLoaded && { axeSource: 'null' }) })
    .options({ iframes: false, resultTypes: ['violations'] })
    .disableRules('region')
  // Without legacy mode, Axe opens another page for each analysis.
  const analysis = axe.setLegacyMode().analyze()
  let isRunning = true
  const end = () => {
    isRunning = false
  }
  analysis.then(end, end)
  // Axe waits for timers, which only fire while the clock runs.
  while (isRunning) await advanceClock(1)
  const { violations } = await analysis
  return violations.flatMap(({ nodes }) => nodes.map(({ failureSummary, html }) => `${failureSummary}\n${html}`))
}
