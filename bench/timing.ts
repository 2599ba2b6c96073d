import type { JSHandle, Locator, Page } from '@playwright/test'

// Functions that run in the page must not contain named functions: tsx wraps these in a helper that the page lacks.

/** Returns the milliseconds between a tap and the first frame in which `look` returns another value. */
export async function timeUntilChange(button: Locator, look: () => unknown): Promise<number> {
  return button.evaluate(
    async (view, lookInPage) => {
      const before = lookInPage()
      const start = performance.now()
      view.dispatchEvent(new MouseEvent('click', { bubbles: true }))
      do await new Promise(requestAnimationFrame)
      while (lookInPage() === before)
      return performance.now() - start
    },
    await inPage(button, look),
  )
}

/** Returns the milliseconds that the app needs to handle the event of `act`, layout included: the median of ten. */
export async function timeToHandle<View extends HTMLElement>(
  target: Locator,
  act: (view: View) => void,
  look: (view: View) => unknown,
): Promise<number> {
  const functions = { act: await inPage(target, act), look: await inPage(target, look) }
  return target.evaluate(async (element, { act, look }) => {
    const view = element as View
    const times: number[] = []
    view.focus()
    for (let event = 0; event < 10; event += 1) {
      await new Promise(requestAnimationFrame)
      const before = look(view)
      const start = performance.now()
      act(view)
      await Promise.resolve()
      document.body.getBoundingClientRect() // forces the layout
      times.push(performance.now() - start)
      if (look(view) === before) throw new Error('The event changed nothing')
    }
    return times.sort((a, b) => a - b)[5] ?? Number.NaN
  }, functions)
}

/** Functions can't be passed to the page as arguments, only as handles. */
const inPage = <Function>(target: Locator, code: Function) =>
  target.page().evaluateHandle<Function>(`(${code})`) as Promise<JSHandle<Function>>

interface Swipe {
  /** Frames per second that the browser draws. */
  readonly drawn: number
  /** Frames per second in which the app can run code. If there are too few, new rows of the list stay blank. */
  readonly responsive: number
}

/** Scrolls a list by 3000 points. `speed` is in points per second. */
export async function swipe(list: Locator, speed: number): Promise<Swipe> {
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
  const responsive = countFrames(page, 1000)
  const gesture = { x: 195, y: 500, yDistance: -3000, speed, gestureSourceType: 'mouse' } as const
  await browser.send('Input.synthesizeScrollGesture', gesture)
  const isOver = new Promise<void>((resolve) => browser.once('Tracing.tracingComplete', () => resolve()))
  await browser.send('Tracing.end')
  await isOver
  if ((await list.evaluate((view) => view.scrollTop)) < before + 1000) throw new Error('The list did not scroll')
  const seconds = Math.max(...drawnAt) - Math.min(...drawnAt)
  return { drawn: (drawnAt.length - 1) / seconds, responsive: await responsive }
}

/** Returns the frames per second in which the app can run code. */
export function countFrames(page: Page, milliseconds: number): Promise<number> {
  return page.evaluate(async (duration) => {
    const start = performance.now()
    let frames = 0
    for (; performance.now() - start < duration; frames += 1) await new Promise(requestAnimationFrame)
    return (frames * 1000) / (performance.now() - start)
  }, milliseconds)
}

/** Returns the milliseconds that this browser needs for a fixed computation: the best of five. */
export function timeFixedWork(page: Page): Promise<number> {
  return page.evaluate(() => {
    const times: number[] = []
    for (let round = 0; round < 5; round += 1) {
      const start = performance.now()
      // Parse
      const markup = Array.from(
        { length: 500 },
        (_, id) => `<p id="${id}" style="padding: 1px"><b>${id}</b> of 500</p>`,
      )
      document.body.innerHTML = markup.join('')
      // Compute
      const numbers = Array.from({ length: 20_000 }, (_, place) => (place * 7919) % 20_011)
      JSON.parse(JSON.stringify(numbers)).sort((a: number, b: number) => a - b)
      // Draw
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
