import { buildSettings } from '../../sandbox/build_settings'
import { setDelayFactor, wait } from '../core/wait'
import { pushMessaging } from '../platform/push_messaging'
import * as trackingConsent from '../platform/tracking_consent'
import { installBuildSettings } from '../session/build_settings'
import { configurePlatform } from './start_up'

jest.mock('../platform/fonts', () => ({}))

test('iOS asks about notifications after the user has answered the tracking question', async () => {
  installBuildSettings(buildSettings(0, 'dna'))
  setDelayFactor(0.01)
  const steps: string[] = []
  jest.spyOn(trackingConsent, 'asksForTrackingConsent').mockReturnValue(true)
  jest.spyOn(trackingConsent, 'requestTrackingConsent').mockImplementation(async () => {
    steps.push('tracking question')
    await wait(1000)
    steps.push('answer')
    return true
  })
  jest.spyOn(pushMessaging, 'requestPermission').mockImplementation(async () => {
    steps.push('notification question')
  })
  await configurePlatform()
  expect(steps).toEqual(['tracking question', 'answer', 'notification question'])
})
