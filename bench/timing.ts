import type { JSHandle, Locator, Page } from '@playwright/test'

// Don't define named functions in code that runs in the browser. They would fail, because tsx changes them.

/** Taps a button, and returns the milliseconds until the result of `readView` changes. */
export async function timeUntilChange(button: Locator, readView: () => unknown): Promise<number> {
  return button.evaluate(
    async (view, readViewInPage) => {
      const before = readViewInPage()
      const start = performance.now()
      view.dispatchEvent(new MouseEvent('click', { bubbles: true }))
      do await new Promise(requestAnimationFrame)
      while (readViewInPage() === before)
      return performance.now() - start
    },
    await inPage(button, readView),
  )
}

/**
 * Returns the milliseconds that the app needs to handle an event. `act` triggers the event. The event must change the
 * result of `readView`.
 */
export async function timeToHandle<View extends HTMLElement>(
  target: Locator,
  act: (view: View) => void,
  readView: (view: View) => unknown,
): Promise<number> {
  const functions = { act: await inPage(target, act), readView: await inPage(target, readView) }
  return target.evaluate(async (element, { act, readView }) => {
    const view = element as View
    const times: number[] = []
    view.focus()
    for (let event = 0; event < 10; event += 1) {
      await new Promise(requestAnimationFrame)
      const before = readView(view)
      const start = performance.now()
      act(view)
      await Promise.resolve()
      document.body.getBoundingClientRect() // makes the browser calculate the layout
      times.push(performance.now() - start)
      if (readView(view) === before) throw new Error('The event changed nothing')
    }
    return times.sort((a, b) => a - b)[5] ?? Number.NaN
  }, functions)
}

/** Copies a function to the page, because Playwright can't pass functions as arguments. */
const inPage = <Function>(target: Locator, code: Function) =>
  target.page().evaluateHandle<Function>(`(${code})`) as Promise<JSHandle<Function>>

interface FrameRates {
  readonly drawnFps: number
  /** How many times per second the app can render new rows. */
  readonly scriptFps: number
}

/** Scrolls a list by 3000 points. `speed` is in points per second. */
export async function swipe(list: Locator, speed: number): Promise<FrameRates> {
  const page = list.page()
  const before = await list.evaluate((view) => view.scrollTop)
  const browser = await page.context().newCDPSession(page)
  const drawnAt: number[] = []
  browser.on('Tracing.dataCollected', ({ value }) => {
    for (const event of value as object[] as readonly { name: string; ts: number }[]) {
      if (event.name === 'DrawFrame') drawnAt.push(event.ts / 1_000_000)
    }
  })
  const traceConfig = { includedCategories: ['disabled-by-default-devtools.timeline.frame'] }
  await browser.send('Tracing.start', { traceConfig, transferMode: 'ReportEvents' })
  const scriptFps = countFrames(page, 1000)
  const gesture = { x: 195, y: 500, yDistance: -3000, speed, gestureSourceType: 'mouse' } as const
  await browser.send('Input.synthesizeScrollGesture', gesture)
  const hasTracingEnded = new Promise<void>((resolve) => browser.once('Tracing.tracingComplete', () => resolve()))
  await browser.send('Tracing.end')
  await hasTracingEnded
  if ((await list.evaluate((view) => view.scrollTop)) < before + 1000) throw new Error('The list did not scroll')
  const seconds = Math.max(...drawnAt) - Math.min(...drawnAt)
  return { drawnFps: (drawnAt.length - 1) / seconds, scriptFps: await scriptFps }
}

/** Returns how many times per second the app can render. */
export function countFrames(page: Page, milliseconds: number): Promise<number> {
  return page.evaluate(async (duration) => {
    const start = performance.now()
    let frames = 0
    for (; performance.now() - start < duration; frames += 1) await new Promise(requestAnimationFrame)
    return (frames * 1000) / (performance.now() - start)
  }, milliseconds)
}

/** Returns the milliseconds that this browser needs for a fixed task. The result shows how fast the computer is. */
export function timeFixedWork(page: Page): Promise<number> {
  return page.evaluate(() => {
    const times: number[] = []
    for (let round = 0; round < 5; round += 1) {
      const start = performance.now()
      const markup = Array.from(
        { length: 500 },
        (_, id) => `<p id="${id}" style="padding: 1px"><b>${id}</b> of 500</p>`,
      )
      document.body.innerHTML = markup.join('')
      const numbers = Array.from({ length: 20_000 }, (_, index) => (index * 7919) % 20_011)
      JSON.parse(JSON.stringify(numbers)).sort((a: number, b: number) => a - b)
      document.body.getBoundingClientRect()
      const canvas = Object.assign(document.createElement('canvas'), { width: 390, height: 844 })
      const context = canvas.getContext('2d', { willReadFrequently: true })
      for (let circle = 0; circle < 300; circle += 1) {
        context?.beginPath()
        context?.arc(circle, 2 * circle, 50, 0, 6)
        context?.fill()
      }
      context?.getImageData(0, 0, 390, 844)
      times.push(performance.now() - start)
    }
    document.body.innerHTML = ''
    return Math.min(...times)
  })
}
