// Opens the app in the browser, with the operator's servers on this machine behind it: npm start
import { bundleForBrowser } from './lib/build.mjs'
import { prepare } from './lib/prepare.mjs'

prepare()
const app = process.argv[2] === 'care' ? 'care' : 'dna'
console.log('Building the app…')
const { isGood, log } = await bundleForBrowser()
if (!isGood) {
  console.error(log)
  process.exit(1)
}
const { startSandbox } = await import('./lib/sandbox.mjs')
const { port } = await startSandbox({ port: Number(process.env.PORT ?? 0), webBuild: 'dist/web', app })
console.log(`
  ${app === 'care' ? 'Velmor Care' : 'Velmor'} is open at  http://localhost:${port}
  Sign in as         member@velmor.example
  with the password  velmor123

  Ctrl+C ends it.`)
