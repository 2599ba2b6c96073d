import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { AppInBrowser, resetSandbox } from '../e2e/app'
import { cameraArguments, drawMenu } from '../e2e/camera'
import config from '../playwright.config'
import { type Sandbox, startSandbox } from '../sandbox/server'
import { type Figure, measurements } from './measurements'
import { timeFixedWork } from './timing'

const { launchOptions, viewport, hasTouch, isMobile, locale, timezoneId } = config.use ?? {}
/** Phones are about four times slower than computers. */
const SLOWDOWN = 4
/** Each measurement runs three times. Only the best result counts. */
const ROUNDS = 3
const TIMEOUT = 180_000

/** Runs the measurements whose name contains `filter`. Resolves to false after an error. */
export async function runBenchmarks(filter = ''): Promise<boolean> {
  const selected = Object.entries(measurements).filter(([name]) => name.includes(filter))
  if (selected.length === 0) {
    console.error(`There is no measurement "${filter}". Available: ${Object.keys(measurements).join(', ')}`)
    return false
  }
  const folder = mkdtempSync(join(tmpdir(), 'velmor-bench-'))
  const sandbox = await startSandbox({ webBuild: 'dist/web' })
  const browserArguments = await createMenuVideo(join(folder, 'menu.mjpeg'))
  const errors: unknown[] = []
  print('measurement', 'goal', 'result', 'relative')
  for (const [name, measure] of selected) {
    try {
      const { figures, fixedWorkTime } = await measureBest(measure, sandbox, browserArguments)
      for (const figure of figures) printFigure(figure, fixedWorkTime)
    } catch (error) {
      errors.push(error)
      print(name, '', '✗ not measured')
    }
  }
  console.log(`
✗ misses the goal
relative: time, or time per frame, divided by the time of a fixed computation in the same browser.
Use it to compare different machines. It is empty at 60 frames/s, the maximum.`)
  for (const error of errors) console.error(`\n${error}`)
  await sandbox.close()
  rmSync(folder, { recursive: true })
  return errors.length === 0
}

/** Returns launch arguments for a browser whose camera shows a restaurant menu. */
async function createMenuVideo(videoFile: string): Promise<string[]> {
  const browser = await chromium.launch(launchOptions)
  const args = await cameraArguments(drawMenu(), await browser.newPage(), videoFile, { width: 3000, height: 4000 })
  await browser.close()
  return args
}

async function measureBest(measure: (typeof measurements)[string], sandbox: Sandbox, args: string[]) {
  const browser = await chromium.launch({ ...launchOptions, args })
  const timer = setTimeout(() => browser.close({ reason: `takes over ${TIMEOUT / 1000} s` }), TIMEOUT)
  try {
    const rounds: (readonly Figure[])[] = []
    const fixedWorkTimes: number[] = []
    for (let round = 0; round < ROUNDS; round += 1) {
      resetSandbox(sandbox)
      const context = await browser.newContext({
        ...{ viewport, hasTouch, isMobile, locale, timezoneId },
        permissions: ['camera'],
      })
      const page = await context.newPage()
      // Disable the app's log, because it would slow down the app. Releases have no log.
      await page.addInitScript(() => {
        console.debug = console.info = () => {}
      })
      const processor = await context.newCDPSession(page)
      await processor.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
      fixedWorkTimes.push(await timeFixedWork(page))
      rounds.push(await measure(new AppInBrowser(page, sandbox)))
      await context.close()
    }
    const figures = (rounds[0] ?? []).map((figure, index) => {
      const values = rounds.map((round) => round[index]?.value ?? Number.NaN)
      return { ...figure, value: figure.unit === 'ms' ? Math.min(...values) : Math.max(...values) }
    })
    return { figures, fixedWorkTime: Math.min(...fixedWorkTimes) }
  } finally {
    clearTimeout(timer)
    await browser.close()
  }
}

function printFigure({ name, value, goal, unit }: Figure, fixedWorkTime: number): void {
  const isTime = unit === 'ms'
  const isMissed = isTime ? value >= goal : value <= goal
  const relative = (isTime ? value : 1000 / value) / fixedWorkTime
  print(
    name,
    `${isTime ? '<' : '>'} ${Math.round(goal)} ${unit}`,
    `${isMissed ? '✗' : ' '} ${value.toFixed(value < 20 ? 1 : 0)} ${unit}`,
    isTime || value < 59 ? relative.toFixed(2) : '',
  )
}

function print(name: string, goal: string, result: string, relative = ''): void {
  console.log(`${name.padEnd(40)}${goal.padEnd(16)}${result.padEnd(16)}${relative}`.trimEnd())
}
