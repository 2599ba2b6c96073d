import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { run } from './run.mjs'

/** Environment variables for local builds: the staging environment with dummy keys. */
export const localBuild = {
  VELMOR_APP: 'dna',
  VELMOR_ENVIRONMENT: 'STAGING',
  VELMOR_BUILD_NUMBER: '1',
  OMISE_PUBLIC_KEY: 'pkey_of_the_sandbox',
  GOOGLE_SERVICES_JSON: './sandbox/firebase/google-services.json',
  GOOGLE_SERVICE_INFO_PLIST: './sandbox/firebase/GoogleService-Info.plist',
  APP_STORE_ID: '1000000000',
  CARE_APP_STORE_ID: '1000000001',
  FACEBOOK_APP_ID: '100000000000000',
  FACEBOOK_CLIENT_TOKEN: 'client-token-of-the-sandbox',
  // The debug key, which `expo prebuild` creates.
  ANDROID_KEYSTORE: './android/app/debug.keystore',
  ANDROID_KEYSTORE_PASSWORD: 'android',
  ANDROID_KEY_ALIAS: 'androiddebugkey',
  ANDROID_KEY_PASSWORD: 'android',
  EXPO_OFFLINE: '1',
  EXPO_NO_TELEMETRY: '1',
}

const sources = [
  'src',
  'gallery',
  'assets',
  'scripts/lib',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'package.json',
  'package-lock.json',
]

/** Builds the app for the browser into dist/web, if `sources` have changed. */
export async function bundleForBrowser() {
  const folder = 'dist/web'
  const stamp = `${folder}/.made-from`
  const madeFrom = fingerprint(sources)
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === madeFrom) return { isGood: true, log: '' }
  console.log('Building the app…')
  // `npm test` and `npm start` can build at the same time, so each process uses a separate folder.
  const draft = `${folder}-${process.pid}`
  const result = await run(`expo export --platform web --output-dir ${draft}`, localBuild)
  if (result.isGood) {
    writeFileSync(`${draft}/.made-from`, madeFrom)
    rmSync(folder, { recursive: true, force: true })
    renameSync(draft, folder)
  }
  rmSync(draft, { recursive: true, force: true })
  return result
}

function fingerprint(paths) {
  const hash = createHash('sha256')
  for (const path of paths.flatMap(filesIn)) hash.update(path).update('\0').update(readFileSync(path)).update('\0')
  return hash.digest('hex')
}

function filesIn(path) {
  if (!statSync(path).isDirectory()) return [path]
  return readdirSync(path, { recursive: true, encoding: 'utf8' })
    .filter((file) => !/\.test\.tsx?$/.test(file))
    .map((file) => join(path, file))
    .filter((file) => statSync(file).isFile())
    .sort()
}
