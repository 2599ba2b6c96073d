// Generates the Android and iOS projects as a release does, into a folder of their own, and looks at what came out.
import assert from 'node:assert/strict'
import { cpSync, mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { describe, test } from 'node:test'
import { localBuild } from './lib/build.mjs'
import { run } from './lib/run.mjs'

const flavours = {
  dna: { id: 'com.velmor.dna', scheme: 'velmordna', site: 'member' },
  care: { id: 'com.velmor.care', scheme: 'velmorcare', site: 'care' },
}
const environments = { PRODUCTION: 'velmor.example', STAGING: 'test.velmor.example' }

describe('the native project', { concurrency: true }, () => {
  for (const [app, { id, scheme, site }] of Object.entries(flavours)) {
    for (const [environment, domain] of Object.entries(environments)) {
      test(`${app} for ${environment}`, async (t) => {
        const project = copyOfProject()
        t.after(() => rmSync(project, { recursive: true }))
        const variables = { ...localBuild, VELMOR_APP: app, VELMOR_ENVIRONMENT: environment }
        const { isGood, log } = await run(`cd ${project} && expo prebuild --no-install`, variables)
        assert.ok(isGood, log)

        const manifest = readFileSync(join(project, 'android/app/src/main/AndroidManifest.xml'), 'utf8')
        assert.match(manifest, /android:allowBackup="false"/)
        assert.match(manifest, new RegExp(`android:scheme="${scheme}"`))
        assert.match(manifest, new RegExp(`android:host="${site}.${domain}"`))
        const permissions = [...manifest.matchAll(/<uses-permission android:name="([^"]+)"\/>/g)].map(
          ([, name]) => name,
        )
        assert.deepEqual(
          permissions,
          ['INTERNET', 'POST_NOTIFICATIONS', 'VIBRATE'].map((name) => `android.permission.${name}`),
        )
        assert.match(
          readFileSync(join(project, 'android/app/build.gradle'), 'utf8'),
          new RegExp(`applicationId '${id}'`),
        )

        const target = readdirSync(join(project, 'ios')).find((name) => name.endsWith('.xcodeproj'))
        const ios = join(project, 'ios', target.replace('.xcodeproj', ''))
        assert.match(readFileSync(join(ios, 'Info.plist'), 'utf8'), new RegExp(`<string>${scheme}</string>`))
        assert.ok(readdirSync(ios).includes('GoogleService-Info.plist'))
      })
    }
  }
})

function copyOfProject() {
  const folder = mkdtempSync(join(tmpdir(), 'velmor-native-'))
  for (const path of ['app.config.ts', 'package.json', 'assets', 'sandbox/firebase']) {
    cpSync(path, join(folder, path), { recursive: true })
  }
  symlinkSync(resolve('node_modules'), join(folder, 'node_modules'))
  return folder
}
