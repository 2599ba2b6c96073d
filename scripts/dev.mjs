// The app with live reload, in the browser or on a phone with the sandbox behind it:
// npm run dev, npm run android, npm run ios; each takes "care", too: npm run dev care
import { spawn } from 'node:child_process'
import { createServer } from 'node:net'
import { localBuild } from './lib/build.mjs'
import { prepare } from './lib/prepare.mjs'

prepare()
const choices = process.argv.slice(2)
const app = choices.includes('care') ? 'care' : 'dna'
const phone = choices.find((choice) => choice === 'android' || choice === 'ios')

const { buildSettings, startSandbox } = await import('./lib/sandbox.mjs')
const { port } = await startSandbox({ app })
console.log('Sign in as member@velmor.example with the password velmor123.')

// An Android phone reaches this machine's servers under its own 127.0.0.1.
if (phone === 'android') spawn('adb', ['reverse', `tcp:${port}`, `tcp:${port}`]).on('error', () => {})
const command = phone ? [`run:${phone}`] : ['start', '--web', '--localhost']
const variables = { ...localBuild, VELMOR_APP: app, VELMOR_BUILD: JSON.stringify(buildSettings(port, app)) }
spawn('npx', ['expo', ...command, '--port', await freePort()], {
  stdio: 'inherit',
  env: { ...process.env, ...variables },
}).on('exit', (code) => process.exit(code ?? 0))

/** Expo would ask what to do about a port that is taken. */
function freePort() {
  return new Promise((resolve) => {
    const server = createServer().listen(0, () => {
      const { port } = server.address()
      server.close(() => resolve(String(port)))
    })
  })
}
