// npm test: all checks, as in CI. npm run check: only types, lint and unit tests.
import { bundleForBrowser } from './lib/build.mjs'
import { installChromium } from './lib/chromium.mjs'
import { prepare } from './lib/prepare.mjs'
import { run } from './lib/run.mjs'

prepare()
const testCounts = { passed: 0, failed: 0 }
const failures = []
const start = performance.now()

const isQuick = process.argv[2] === 'quick'
console.log(`Types, lint, unit tests${isQuick ? '' : ', web build, releases, Chromium; then the journeys'}…`)
await Promise.all([
  step('types', /error TS/, () => run('tsc')),
  step('types on phones', /error TS/, () => run('tsc --project src')),
  step('lint', /^\S+ .*━━━|^src\//, () => run('biome check --error-on-warnings && node scripts/check_imports.mjs')),
  step('unit tests', /^\s*● /, () => run('jest --silent', isQuick ? {} : { CI: 'true' })),
  ...(isQuick
    ? []
    : [
        step('web build', /rror/, bundleForBrowser),
        step('releases', /^\s*✖ /, () => run('node --test --test-reporter=spec scripts/release.test.mjs')),
        step('Chromium', /^E: /, installChromium),
      ]),
])
const cannotRunJourneys = failures.some(({ name }) => name === 'web build' || name === 'Chromium')
if (cannotRunJourneys) console.log('- journeys (not run)')
else if (!isQuick) {
  await step('journeys', /^\s+e2e\/\S+:\d+:\d+ › /, () => run('playwright test --reporter=line', {}, progressPrinter()))
}

for (const { name, errors } of failures) console.log(`\n✗ ${name}\n${errors.map((error) => `  ${error}`).join('\n')}`)
for (const { name, log } of failures) console.log(`\n──── log of ${name} ────\n${log.trim()}`)
console.log(`\ntests: ${testCounts.passed} passed, ${testCounts.failed} failed`)
process.exitCode = failures.length > 0 ? 1 : 0

/** Runs one step. If the step fails, the summary shows the lines of the log that match `errorLine`. */
async function step(name, errorLine, work) {
  const { isGood, log } = await work()
  console.log(`${isGood ? '✓' : '✗'} ${name} (${elapsedTime()})`)
  const [passed, failed] = [countOf(log, 'pass'), countOf(log, 'fail')]
  testCounts.passed += passed
  if (isGood) return
  testCounts.failed += Math.max(failed, 1)
  const lines = log.trim().split('\n')
  const errorLines = lines.filter((line) => errorLine.test(line))
  const errors = new Set(
    (errorLines.length > 0 ? errorLines : lines.slice(-5)).map((line) =>
      line.replace(/[━─]+/g, '').trim().slice(0, 200),
    ),
  )
  failures.push({ name, log, errors: [...errors].slice(0, 20) })
}

function elapsedTime() {
  const seconds = Math.round((performance.now() - start) / 1000)
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`
}

/** Prints the progress of the journeys in steps of 10 %. The output of Playwright contains "[12/310] …". */
function progressPrinter() {
  let printed = 0
  return (text) => {
    for (const [, done, total] of text.matchAll(/\[(\d+)\/(\d+)\]/g)) {
      const tenth = Math.floor((done * 10) / total)
      if (tenth <= printed || tenth === 10) continue
      printed = tenth
      console.log(`  journeys: ${done} of ${total} (${elapsedTime()})`)
    }
  }
}

/**
 * Returns how many tests have this `result`, which is "pass" or "fail". Reads the logs of Jest, Playwright and Node.
 */
function countOf(log, result) {
  const line = log.match(/^Tests: .*$/m)?.[0] ?? log
  const match = [...line.matchAll(new RegExp(`(?:^|\\s)(?:(\\d+) ${result}ed|ℹ ${result} (\\d+))\\b`, 'g'))].at(-1)
  return Number(match?.[1] ?? match?.[2] ?? 0)
}
