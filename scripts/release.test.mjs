// Tests the parts of a release that work without the Android SDK and Xcode.
import assert from 'node:assert/strict'
import { cpSync, mkdtempSync, readdirSync, readFileSync, rmSync, statSync, symlinkSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { describe, test } from 'node:test'
import { localBuild } from './lib/build.mjs'
import { run } from './lib/run.mjs'

const flavors = {
  dna: { id: 'com.velmor.dna', scheme: 'velmordna', site: 'member' },
  care: { id: 'com.velmor.care', scheme: 'velmorcare', site: 'care' },
}
const environments = { PRODUCTION: 'velmor.example', STAGING: 'test.velmor.example' }

describe('JavaScript bundles for Android and iOS', { concurrency: true }, () => {
  for (const app of Object.keys(flavors)) {
    test(`${app} is smaller than 12 MB`, async (t) => {
      const folder = mkdtempSync(join(tmpdir(), 'velmor-bundles-'))
      t.after(() => rmSync(folder, { recursive: true }))
      const variables = { ...localBuild, VELMOR_APP: app, VELMOR_ENVIRONMENT: 'PRODUCTION' }
      const { isGood, log } = await run(
        `expo export --platform android --platform ios --output-dir ${folder}`,
        variables,
      )
      assert.ok(isGood, log)
      for (const platform of ['android', 'ios']) {
        const code = join(folder, '_expo/static/js', platform)
        const sizes = readdirSync(code).map((file) => statSync(join(code, file)).size)
        assert.ok(Math.max(...sizes) < 12_000_000, `${platform}: ${sizes} bytes`)
      }
    })
  }
})

describe('native projects', { concurrency: true }, () => {
  for (const [app, { id, scheme, site }] of Object.entries(flavors)) {
    for (const [environment, domain] of Object.entries(environments)) {
      test(`${app} for ${environment} has the right IDs, links and permissions`, async (t) => {
        const project = copyOfProject()
        t.after(() => rmSync(project, { recursive: true }))
        const variables = { ...localBuild, VELMOR_APP: app, VELMOR_ENVIRONMENT: environment }
        const { isGood, log } = await run(`cd ${project} && expo prebuild --no-install`, variables)
        assert.ok(isGood, log)

        const read = (path) => readFileSync(join(project, path), 'utf8')
        const manifest = read('android/app/src/main/AndroidManifest.xml')
        for (const setting of ['allowBackup="false"', `scheme="${scheme}"`, `host="${site}.${domain}"`]) {
          assert.ok(manifest.includes(`android:${setting}`), setting)
        }
        // Without `tools:replace`, Gradle can't merge this color with the one of a library.
        assert.match(manifest, /messaging.default_notification_color" [^>]*tools:replace="android:resource"/)
        const patterns = manifest.matchAll(/host="(.*?)" android:pathPattern="(.*?)"/g)
        const linkPatterns = [...patterns].map(([, host, path]) => new RegExp(`^${host}${path}$`))
        const opensApp = (link) => linkPatterns.some((pattern) => pattern.test(link))
        for (const path of ['/feed/12', '/th/feed/12', '/redirect'])
          assert.ok(opensApp(`${site}.${domain}${path}`), path)
        for (const path of ['/', '/privacy', '/feedback']) assert.ok(!opensApp(`${site}.${domain}${path}`), path)
        assert.ok(opensApp(`member.${domain}/reset-password/abc`))
        assert.ok(!manifest.match(/host="[^"]*"\/>/))
        const permissions = manifest.matchAll(/<uses-permission android:name="android.permission.(\w+)"\/>/g)
        assert.deepEqual(
          [...permissions].map(([, name]) => name),
          ['CAMERA', 'INTERNET', 'POST_NOTIFICATIONS', 'VIBRATE'],
        )
        assert.ok(read('android/app/build.gradle').includes(`applicationId '${id}'`))
        const activity = read(`android/app/src/main/java/${id.replaceAll('.', '/')}/MainActivity.kt`)
        assert.match(activity, /isFromHistory\) intent = \S+\s+super.onCreate/)
        assert.match(activity, /setIntent\(intent\)\s+super.onNewIntent/)

        const xcodeProject = readdirSync(join(project, 'ios')).find((name) => name.endsWith('.xcodeproj'))
        const name = xcodeProject.replace('.xcodeproj', '')
        const ios = `ios/${name}`
        assert.ok(read(`${ios}/Info.plist`).includes(`<string>${scheme}</string>`))
        assert.match(read(`${ios}/AppDelegate.swift`), /isExcludedFromBackup = true[^}]*}\s+let delegate/)
        const entitlements = read(`${ios}/${name}.entitlements`)
        assert.ok(entitlements.includes(`applinks:${site}.${domain}`))
        // Apps from the App Store need this value to receive push messages.
        assert.match(entitlements, /aps-environment<\/key>\s*<string>production/)
        assert.ok(read(`${ios}/GoogleService-Info.plist`).includes('velmor-sandbox'))
      })
    }
  }
})

// Without it, Android repeats payments after a lost connection. Expo finds it only by its file name and imports.
test('the Android app includes SingleRequestPackage', async () => {
  const { isGood, log } = await run('expo-modules-autolinking resolve --platform android --json')
  assert.ok(isGood, log)
  assert.match(log, /"expo\.modules\.webdata\.SingleRequestPackage"/)
})

test('the Android build can change the library that lets web pages use the camera', () => {
  const [, oldCode] = readFileSync('modules/web-data/android/build.gradle', 'utf8').match(/text.replace\('(.+?)'/)
  const library = 'node_modules/react-native-webview/android/src/main/java/com/reactnativecommunity/webview'
  const chromeClient = readFileSync(`${library}/RNCWebChromeClient.java`, 'utf8')
  // The code is already changed if the Android app was built on this machine.
  assert.ok(chromeClient.includes(oldCode) || chromeClient.includes('request.deny()'))
})

function copyOfProject() {
  const folder = mkdtempSync(join(tmpdir(), 'velmor-native-'))
  for (const path of ['app.config.ts', 'package.json', 'assets', 'sandbox/firebase', 'src/app/link_topics.json']) {
    cpSync(path, join(folder, path), { recursive: true })
  }
  symlinkSync(resolve('node_modules'), join(folder, 'node_modules'))
  return folder
}
