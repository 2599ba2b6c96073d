import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { phone } from '../../../platform/phone'
import { userRepository } from '../../../session/user_repository'
import {
  ChangeLanguageBloc,
  ChangeLanguageLoaded,
  ChangeLanguageSelected,
  ChangeRegionSelected,
  SetSelectedLanguageEvent,
} from './change_language_bloc'

const sandbox = useSandbox()
beforeEach(() => userRepository.endSession())

const load = (bloc: ChangeLanguageBloc) =>
  stateAfter(bloc, new ChangeLanguageLoaded(), ({ status }) => status === 'success' || status === 'failure')

test('loads languages and regions without an account, and keeps the selection', async () => {
  sandbox.changeState({ location: 'HK' })
  const bloc = new ChangeLanguageBloc()
  const { languages, locations, selectedLocation } = await load(bloc)
  expect(languages.map(({ title }) => title)).toEqual(['ไทย', 'English', '繁體中文'])
  expect(selectedLocation?.key).toBe('HK')

  const [thailand] = locations
  const [thai] = languages
  if (!thailand || !thai) throw new Error('No languages or regions')
  bloc.add(new ChangeRegionSelected({ location: thailand }))
  bloc.add(new SetSelectedLanguageEvent({ language: thai }))
  expect(bloc.state).toMatchObject({
    selectedLocation: { key: 'TH', flag: `${sandbox.url}/cdn/flags/th.svg` },
    selectedLanguage: { languageCode: 'th' },
    changedLocation: true,
    changedLanguage: true,
  })
  expect(phone.events().at(-1)).toEqual({ event: 'change_region', parameters: { location: 'Thailand' } })
})

test.each(['/api/users/get-languages', '/api/location', '/api/location/all'])('fails if %s fails', async (path) => {
  const bloc = new ChangeLanguageBloc()
  sandbox.addFaults({ path, body: { status: 'error' }, times: 1 })
  expect((await load(bloc)).status).toBe('failure')
  expect((await load(bloc)).status).toBe('success')
})

test('saves the language on the server only for users with an account', async () => {
  const path = '/api/users/switch-language'
  new ChangeLanguageBloc().add(new ChangeLanguageSelected({ language: 'zh-HK' }))
  expect(phone.events().at(-1)).toEqual({ event: 'change_language', parameters: { language: 'zh_HK' } })

  await userRepository.beginSession({ token: 'any', profileId: 2001 })
  const bloc = new ChangeLanguageBloc()
  bloc.add(new ChangeLanguageSelected({ language: 'th' }))
  await load(bloc)
  expect(sandbox.requests(path).map(({ body }) => body)).toEqual([{ profileId: 2001, language: 'th' }])
})
