import { buildSettings } from '../../sandbox/build_settings'
import { switchConsoleLog } from '../core/console_log'
import { setPaceOfWaits } from '../core/wait'
import { phone } from '../platform/phone'
import { installBuildSettings } from '../session/build_settings'
import { CheckNewVersion } from './check_new_version'

setPaceOfWaits(0)
switchConsoleLog(false)

/** Production accepts no plain http. */
const settings = JSON.parse(JSON.stringify(buildSettings(4000, 'dna')).replaceAll('http:', 'https:'))

test.each([
  ['PRODUCTION', 'available', 'started'],
  ['PRODUCTION', 'none', 'none'],
  ['STAGING', 'available', 'available'],
] as const)('a %s build, and a store with an update "%s"', async (environment, before, after) => {
  installBuildSettings({ ...settings, environment })
  phone.set({ storeUpdate: before })
  const check = new CheckNewVersion()
  await Promise.all([check.showDialogIfNewVersion(), check.showDialogIfNewVersion()])
  expect(phone.settings.storeUpdate).toBe(after)
})

test('an update is started once in a run', async () => {
  installBuildSettings({ ...settings, environment: 'PRODUCTION' })
  const check = new CheckNewVersion()
  for (const _ of [1, 2]) {
    phone.set({ storeUpdate: 'available' })
    await check.showDialogIfNewVersion()
  }
  expect(phone.settings.storeUpdate).toBe('available')
})
