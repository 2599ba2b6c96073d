// npm run dev: the app with live reload, in the browser. npm run android and npm run ios: the same on a phone.
// Each connects to a sandbox, and takes the argument "care" for Velmor Care: npm run dev care
import { spawn } from 'node:child_process'
import { createServer } from 'node:net'
import { localBuild } from './lib/build.mjs'
import { prepare } from './lib/prepare.mjs'

prepare()
const choices = process.argv.slice(2)
const app = choices.includes('care') ? 'care' : 'dna'
const phone = choices.find((choice) => choice === 'android' || choice === 'ios')

const { buildSettings, printAccounts, startSandbox } = await import('./lib/sandbox.mjs')
const { port } = await startSandbox({ app })
printAccounts(app)

// Forwards the port from the Android phone, where 127.0.0.1 is the phone itself.
if (phone === 'android') spawn('adb', ['reverse', `tcp:${port}`, `tcp:${port}`]).on('error', () => {})
const command = phone ? [`run:${phone}`] : ['start', '--web', '--localhost']
const variables = { ...localBuild, VELMOR_APP: app, VELMOR_BUILD: JSON.stringify(buildSettings(port, app)) }
spawn('npx', ['expo', ...command, '--port', await findFreePort()], {
  stdio: 'inherit',
  env: { ...process.env, ...variables },
}).on('exit', (code) => process.exit(code ?? 0))

/** Without a free port, Expo would stop and ask what to do. */
function findFreePort() {
  return new Promise((resolve) => {
    const server = createServer().listen(0, () => {
      const { port } = server.address()
      server.close(() => resolve(String(port)))
    })
  })
}
