import { buildSettings } from '../../sandbox/build_settings'
import { setDelayFactor } from '../core/wait'
import { phone } from '../platform/phone'
import { storeUpdate } from '../platform/store_update'
import { installBuildSettings } from '../session/build_settings'
import { CheckNewVersion } from './check_new_version'

setDelayFactor(0)

/** Production builds only accept https. */
const settings = JSON.parse(JSON.stringify(buildSettings(4000, 'dna')).replaceAll('http:', 'https:'))

test.each([
  ['PRODUCTION', 'available', 'started'],
  ['PRODUCTION', 'none', 'none'],
  ['STAGING', 'available', 'available'],
] as const)('in a %s build, the check turns the update status "%s" into "%s"', async (environment, before, after) => {
  installBuildSettings({ ...settings, environment })
  phone.set({ storeUpdate: before })
  await new CheckNewVersion().showDialogIfNewVersion()
  expect(phone.settings.storeUpdate).toBe(after)
})

test('starts the update only once', async () => {
  installBuildSettings({ ...settings, environment: 'PRODUCTION' })
  phone.set({ storeUpdate: 'available' })
  const start = jest.spyOn(storeUpdate, 'start')
  const check = new CheckNewVersion()
  await Promise.all([check.showDialogIfNewVersion(), check.showDialogIfNewVersion()])
  await check.showDialogIfNewVersion()
  expect(start).toHaveBeenCalledTimes(1)
})
