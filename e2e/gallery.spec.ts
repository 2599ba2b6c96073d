import { readdirSync } from 'node:fs'
import AxeBuilder from '@axe-core/playwright'
import type { Page } from '@playwright/test'
import { expect, test } from './app'

const families = readdirSync('gallery/examples').map((file) => file.replace('.tsx', ''))
const showsFailure = ['LoadFailed', 'Missing']

for (const family of families) {
  test(`nothing is cut, missing or broken among the examples of ${family}`, async ({ app, page }) => {
    const faults: string[] = []
    page.on('pageerror', (error) => faults.push(`${page.url()}: ${error.message}`))
    await app.signIn('member@velmor.example')
    await app.openExample(family)
    const links = page.getByRole('link')
    await links.first().waitFor()
    const examples = await links.allTextContents()
    test.setTimeout(20_000 + examples.length * 20_000)

    for (const language of ['en', 'th', 'zh-HK']) {
      for (const example of examples) {
        const address = `/gallery/${family}/${example}?language=${language}`
        // Opening the app anew for each would take most of the time.
        await page.evaluate((next) => {
          history.pushState(null, '', next)
          dispatchEvent(new PopStateEvent('popstate'))
        }, address)
        const view = page.getByTestId(address)
        await view.waitFor({ state: 'attached' })
        await settle(page)
        const height = await view.evaluate((element) => element.scrollHeight)
        if (height > 844) await page.setViewportSize({ width: 390, height })
        await page.screenshot({ path: `${test.info().project.outputDir}/gallery/${language}/${family}-${example}.png` })
        const found = await faultsIn(page)
        const hasFailed = !showsFailure.includes(example) && (await page.getByTestId('load_failed').isVisible())
        if (hasFailed) found.push('what it shows did not load')
        // These are the same in all languages, and take the longest to find.
        if (language === 'en') found.push(...(await barriersIn(page)))
        faults.push(...found.map((fault) => `${address}: ${fault}`))
        if (height > 844) await page.setViewportSize({ width: 390, height: 844 })
      }
    }
    expect(faults).toEqual([])
  })
}

/** Waits until all that the page asked for is there and nothing moves, or for 3 seconds where something always does. */
function settle(page: Page): Promise<void> {
  return page.evaluate(async () => {
    const end = performance.now() + 3000
    let changed = performance.now()
    const note = () => {
      changed = performance.now()
    }
    new MutationObserver(note).observe(document, { subtree: true, childList: true, attributes: true })
    new PerformanceObserver(note).observe({ type: 'resource' })
    while (performance.now() < Math.min(changed + 250, end)) await new Promise((resolve) => setTimeout(resolve, 50))
    await document.fonts.ready
  })
}

/** Texts that don't fit or have no translation, and pictures that are not there. */
function faultsIn(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const faults: string[] = []
    const scrollsSideways = (view: Element | null): boolean =>
      view !== null &&
      ((getComputedStyle(view).overflowX === 'auto' && view.scrollWidth > view.clientWidth) ||
        scrollsSideways(view.parentElement))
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
    return faults
  })
}

/** What stands in the way of people who see little or nothing, or use no mouse. */
async function barriersIn(page: Page): Promise<string[]> {
  // An example is a piece of a page, so it has no landmarks.
  const axe = new AxeBuilder({ page }).options({ iframes: false }).disableRules('region')
  // Else each run would open a page of its own.
  const { violations } = await axe.setLegacyMode().analyze()
  return violations.flatMap(({ nodes }) => nodes.map(({ failureSummary, html }) => `${failureSummary}\n${html}`))
}
