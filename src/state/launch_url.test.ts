import { buildSettings } from '../../sandbox/build_settings'
import { otherApps } from '../platform/other_apps'
import { phone } from '../platform/phone'
import { installBuildSettings } from '../session/build_settings'
import { launchUrl } from './launch_url'

const settings = buildSettings(4000, 'dna')
installBuildSettings(settings)
const page = settings.SOCIAL_PAGE_URL ?? ''
const inApp = settings.SOCIAL_APP_URL ?? ''

test.each([
  ['a web page', 'https://velmor.example/?a=1', [], ['https://velmor.example/?a=1']],
  ['a script', 'javascript:alert(1)', [], []],
  ['the page in the social network', page, [], [inApp]],
  ['the same without the app of the network', page, [inApp], [inApp, page]],
])('%s', async (_, url, missing: string[], expected) => {
  const opened: string[] = []
  jest.spyOn(otherApps, 'open').mockImplementation(async (address) => {
    opened.push(address)
    if (missing.includes(address)) throw new Error('No app for this')
  })
  await launchUrl(url)
  expect(opened).toEqual(expected)
})

test('what no app opens is told without its secrets', async () => {
  jest.spyOn(otherApps, 'open').mockRejectedValue(new Error('No app for https://meet.example/secret'))
  await launchUrl('https://meet.example/secret')
  expect(phone.crashReports).toMatchObject([
    { error: expect.stringMatching(/Could not launch https:\/\/meet.example$/) },
  ])
})
