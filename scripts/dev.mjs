// npm run dev: starts the app in the browser, together with a sandbox.
// npm run android, npm run ios: start the app on a phone or simulator.
// With the argument "care", each command starts Velmor Care: npm run dev care
import { spawn, spawnSync } from 'node:child_process'
import { existsSync, rmSync, writeFileSync } from 'node:fs'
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

// Lets an Android phone reach the sandbox on this computer.
if (platform === 'android') spawn('adb', ['reverse', `tcp:${port}`, `tcp:${port}`]).on('error', () => {})
const command = platform ? [`run:${platform}`] : ['start', '--web', '--localhost']
const variables = { ...localBuild, VELMOR_APP: app, VELMOR_BUILD: JSON.stringify(buildSettings(port, app)) }
const env = { ...process.env, ...variables }
if (platform) createNativeProject()
spawn('npx', ['expo', ...command, '--port', await findFreePort()], {
  stdio: 'inherit',
  env,
}).on('exit', (code) => process.exit(code ?? 0))

/** Replaces the project of the other app, because Expo would keep it. */
function createNativeProject() {
  const marker = `${platform}/.${app}`
  if (existsSync(marker)) return
  rmSync(platform, { recursive: true, force: true })
  const { status } = spawnSync('npx', ['expo', 'prebuild', '--platform', platform], { stdio: 'inherit', env })
  if (status !== 0) process.exit(status ?? 1)
  writeFileSync(marker, '')
}

/** Returns a free port, because Expo stops if its default port is in use. */
function findFreePort() {
  return new Promise((resolve) => {
    const server = createServer().listen(0, () => {
      const { port } = server.address()
      server.close(() => resolve(String(port)))
    })
  })
}
