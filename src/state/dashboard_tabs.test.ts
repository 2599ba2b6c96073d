import { buildSettings } from '../../sandbox/build_settings'
import { installBuildSettings } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { tabOfIndex } from './dashboard_tabs'

const indexes = [-1, 0, 1, 2, 3, 4, 9, undefined]

test.each([
  ['dna', false, 'report feed report marketplace profile feed feed feed'],
  ['dna', true, 'report feed report marketplace marketplace profile feed feed'],
  ['care', false, 'care feed care subscription profile feed feed feed'],
  ['care', true, 'care feed care subscription profile feed feed feed'],
] as const)('finds the tab at each position in the %s app (menu scan: %s)', (app, isVelmorScanReady, tabs) => {
  installBuildSettings(buildSettings(4000, app))
  userRepository.isVelmorScanReady = isVelmorScanReady
  expect(indexes.map((index) => tabOfIndex(index)).join(' ')).toBe(tabs)
})
