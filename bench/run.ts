import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { AppInBrowser, resetSandbox } from '../e2e/app'
import { cameraThatSees, drawMenu } from '../e2e/camera'
import config from '../playwright.config'
import { type Sandbox, startSandbox } from '../sandbox/server'
import { type Figure, measurements } from './measurements'
import { timeFixedWork } from './timing'

const { launchOptions, viewport, hasTouch, isMobile, locale, timezoneId } = config.use ?? {}
/** A phone's processor is about so many times as slow as that of a computer. */
const SLOWDOWN = 4
/** The best of them counts: the machine may have other things to do. */
const ROUNDS = 3
const PATIENCE = 180_000

/** Prints how fast the app is; answers whether all could be measured. */
export async function runBenchmarks(filter = ''): Promise<boolean> {
  const folder = mkdtempSync(join(tmpdir(), 'velmor-bench-'))
  const sandbox = await startSandbox({ webBuild: 'dist/web' })
  const camera = await filmMenu(join(folder, 'film.mjpeg'))
  const errors: unknown[] = []
  print('measured', 'goal', 'here', 'relative')
  for (const [name, measure] of Object.entries(measurements)) {
    if (!name.includes(filter)) continue
    try {
      const { figures, work } = await takeBest(measure, sandbox, camera)
      for (const figure of figures) printFigure(figure, work)
    } catch (error) {
      errors.push(error)
      print(name, '', '✗ not measured')
    }
  }
  console.log(`
✗ misses its goal
relative: time (per frame) divided by the time of a fixed piece of work in the same browser, to compare machines;
left out where the limit of 60 frames/s is reached`)
  for (const error of errors) console.error(`\n${error}`)
  await sandbox.close()
  rmSync(folder, { recursive: true })
  return errors.length === 0
}

async function filmMenu(film: string): Promise<string[]> {
  const browser = await chromium.launch(launchOptions)
  const args = await cameraThatSees(drawMenu(), await browser.newPage(), film, { width: 3000, height: 4000 })
  await browser.close()
  return args
}

async function takeBest(measure: (typeof measurements)[string], sandbox: Sandbox, args: string[]) {
  const browser = await chromium.launch({ ...launchOptions, args })
  const timer = setTimeout(() => browser.close({ reason: `takes over ${PATIENCE / 1000} s` }), PATIENCE)
  try {
    const rounds: (readonly Figure[])[] = []
    const work: number[] = []
    for (let round = 0; round < ROUNDS; round += 1) {
      resetSandbox(sandbox)
      const context = await browser.newContext({
        ...{ viewport, hasTouch, isMobile, locale, timezoneId },
        permissions: ['camera'],
      })
      const page = await context.newPage()
      // A release prints nothing, and printing takes time while somebody listens.
      await page.addInitScript(() => {
        console.debug = console.info = () => {}
      })
      const processor = await context.newCDPSession(page)
      await processor.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
      work.push(await timeFixedWork(page))
      rounds.push(await measure(new AppInBrowser(page, sandbox)))
      await context.close()
    }
    const figures = (rounds[0] ?? []).map((figure, index) => {
      const values = rounds.map((round) => round[index]?.value ?? Number.NaN)
      return { ...figure, value: figure.unit === 'ms' ? Math.min(...values) : Math.max(...values) }
    })
    return { figures, work: Math.min(...work) }
  } finally {
    clearTimeout(timer)
    await browser.close()
  }
}

function printFigure({ name, value, goal, unit }: Figure, work: number): void {
  const isTime = unit === 'ms'
  const isMissed = isTime ? value >= goal : value <= goal
  const relative = (isTime ? value : 1000 / value) / work
  print(
    name,
    `${isTime ? '<' : '>'} ${Math.round(goal)} ${unit}`,
    `${isMissed ? '✗' : ' '} ${value.toFixed(value < 20 ? 1 : 0)} ${unit}`,
    isTime || value < 59 ? relative.toFixed(2) : '',
  )
}

function print(name: string, goal: string, here: string, relative = ''): void {
  console.log(`${name.padEnd(40)}${goal.padEnd(16)}${here.padEnd(16)}${relative}`.trimEnd())
}
