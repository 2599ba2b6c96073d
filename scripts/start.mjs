// npm start: builds Velmor for the browser, and serves it together with the sandbox.
// npm run start:care: the same for Velmor Care.
import { bundleForBrowser } from './lib/build.mjs'
import { prepare } from './lib/prepare.mjs'

prepare()
const app = process.argv[2] === 'care' ? 'care' : 'dna'
const { isGood, log } = await bundleForBrowser()
if (!isGood) {
  console.error(log)
  process.exit(1)
}
const { startSandbox, printAccounts } = await import('./lib/sandbox.mjs')
const { port } = await startSandbox({ port: Number(process.env.PORT ?? 0), webBuild: 'dist/web', app })
console.log(`\n  ${app === 'care' ? 'Velmor Care' : 'Velmor'} is open at http://localhost:${port}`)
printAccounts(app)
console.log('\n  Press Ctrl+C to stop.')
