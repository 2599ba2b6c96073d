// The app with live reload, in the browser or on a phone with the sandbox behind it: npm run dev, npm run android, npm run ios
import { spawn } from 'node:child_process'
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
const variables = { ...localBuild, VELMOR_APP: app, VELMOR_BUILD: JSON.stringify(buildSettings(port, app)) }
const command = phone ? [`run:${phone}`] : ['start', '--web', '--localhost']
spawn('npx', ['expo', ...command], { stdio: 'inherit', env: { ...process.env, ...variables } }).on('exit', (code) =>
  process.exit(code ?? 0),
)
