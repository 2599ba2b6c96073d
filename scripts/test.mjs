// Proves that all of it works, as CI does: npm test. Types, lint and unit tests alone: npm run check
import { bundleForBrowser } from './lib/build.mjs'
import { installChromium } from './lib/chromium.mjs'
import { prepare } from './lib/prepare.mjs'
import { run } from './lib/run.mjs'

prepare()
const counted = { passed: 0, failed: 0 }

const isQuick = process.argv[2] === 'quick'
await Promise.all([
  step('types', () => run('tsc')),
  step('lint', () => run('biome check --error-on-warnings && node scripts/check_imports.mjs')),
  step('unit tests', () => run('jest --silent')),
  ...(isQuick
    ? []
    : [
        step('web build', bundleForBrowser),
        step('releases', () => run('node --test --test-reporter=spec scripts/release.test.mjs')),
        step('Chromium', installChromium),
      ]),
])
// The journeys measure how fast the app opens: they have the machine for themselves.
if (!isQuick) await step('journeys', () => run('playwright test'))

console.log(`\ntests: ${counted.passed} passed, ${counted.failed} failed`)
process.exitCode = counted.failed > 0 ? 1 : 0

/** Says in one line how a step went; its log is shown only when it fails. */
async function step(name, work) {
  const start = performance.now()
  const { isGood, log } = await work()
  const seconds = ((performance.now() - start) / 1000).toFixed(1)
  console.log(`${isGood ? '✓' : '✗'} ${name} (${seconds} s)`)
  if (!isGood) console.log(`\n${log.trim()}\n`)

  const [passed, failed] = [countOf(log, 'pass'), countOf(log, 'fail')]
  counted.passed += passed
  counted.failed += isGood ? 0 : Math.max(failed, 1)
}

/** Reads the closing lines of Jest ("Tests: 3 passed"), Playwright ("3 passed") and Node ("pass 3"). */
function countOf(log, result) {
  const line = log.match(/^Tests: .*$/m)?.[0] ?? log
  const found = [...line.matchAll(new RegExp(`(?:^|\\s)(?:(\\d+) ${result}ed|ℹ ${result} (\\d+))\\b`, 'g'))].at(-1)
  return Number(found?.[1] ?? found?.[2] ?? 0)
}
