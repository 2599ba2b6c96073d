// npm run dev: starts the app in the browser, and reloads it after each change of the code. The app uses a sandbox.
// npm run android, npm run ios: the same on a phone or simulator.
// With the argument "care", each command starts Velmor Care: npm run dev care
import { spawn } from 'node:child_process'
import { createServer } from 'node:net'
import { localBuild } from './lib/build.mjs'
import { prepare } from './lib/prepare.mjs'

prepare()
const options = process.argv.slice(2)
const app = options.includes('care') ? 'care' : 'dna'
const platform = options.find((option) => option === 'android' || option === 'ios')

const { buildSettings, printAccounts, startSandbox } = await import('./lib/sandbox.mjs')
const { port } = await startSandbox({ app })
printAccounts(app)

// On an Android phone, 127.0.0.1 is the phone itself, so forward the sandbox's port to this computer.
if (platform === 'android') spawn('adb', ['reverse', `tcp:${port}`, `tcp:${port}`]).on('error', () => {})
const command = platform ? [`run:${platform}`] : ['start', '--web', '--localhost']
const variables = { ...localBuild, VELMOR_APP: app, VELMOR_BUILD: JSON.stringify(buildSettings(port, app)) }
spawn('npx', ['expo', ...command, '--port', await findFreePort()], {
  stdio: 'inherit',
  env: { ...process.env, ...variables },
}).on('exit', (code) => process.exit(code ?? 0))

/** Returns a free port. Expo's default port may be in use. In this case, Expo would stop and ask for another port. */
function findFreePort() {
  return new Promise((resolve) => {
    const server = createServer().listen(0, () => {
      const { port } = server.address()
      server.close(() => resolve(String(port)))
    })
  })
}
