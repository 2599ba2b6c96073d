// npm run bench: measures the speed of the app.
// npm run bench tabs: measures only the tabs.
import { bundleForBrowser } from './lib/build.mjs'
import { installChromium } from './lib/chromium.mjs'
import { prepare } from './lib/prepare.mjs'

prepare()
for (const { isGood, log } of [await bundleForBrowser(), await installChromium()]) {
  if (isGood) continue
  console.error(log)
  process.exit(1)
}
const { require } = await import('tsx/cjs/api')
const { runBenchmarks } = require('../bench/run.ts', import.meta.url)
process.exitCode = (await runBenchmarks(process.argv[2])) ? 0 : 1
