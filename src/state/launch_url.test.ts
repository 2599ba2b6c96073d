import { buildSettings } from '../../sandbox/build_settings'
import { otherApps } from '../platform/other_apps'
import { phone } from '../platform/phone'
import { installBuildSettings } from '../session/build_settings'
import { launchUrl } from './launch_url'

const settings = buildSettings(4000, 'dna')
installBuildSettings(settings)
const socialPage = settings.SOCIAL_PAGE_URL ?? ''
const socialApp = settings.SOCIAL_APP_URL ?? ''

test.each([
  ['opens a web page', 'https://velmor.example/?a=1', [], ['https://velmor.example/?a=1']],
  ['opens another app', 'whatsapp://send?phone=66212345678', [], ['whatsapp://send?phone=66212345678']],
  ['ignores a script', 'javascript:alert(1)', [], []],
  ['ignores a file', 'FILE:///etc/hosts', [], []],
  ['ignores a hidden script', ' java\tscript:alert(1)', [], []],
  ['opens the page of a social network in its app', socialPage, [], [socialApp]],
  ['opens the web page of a social network if its app is missing', socialPage, [socialApp], [socialApp, socialPage]],
])('%s', async (_, url, urlsWithoutApp: string[], expected) => {
  const opened: string[] = []
  jest.spyOn(otherApps, 'open').mockImplementation(async (address) => {
    opened.push(address)
    if (urlsWithoutApp.includes(address)) throw new Error('No app can open this URL')
  })
  await launchUrl(url)
  expect(opened).toEqual(expected)
})

test('logs only the origin of a URL that no app can open', async () => {
  jest.spyOn(otherApps, 'open').mockRejectedValue(new Error('No app for https://meet.example/secret'))
  await launchUrl('https://meet.example/secret')
  expect(phone.crashReports).toMatchObject([
    { error: expect.stringMatching(/Could not launch https:\/\/meet.example$/) },
  ])
})
