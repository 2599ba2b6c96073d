import { stateAfter, until, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { AuthenticationBloc } from '../../../authentication/authentication_bloc'
import { AuthenticationRepository } from '../../../authentication/authentication_repository'
import { phone } from '../../../platform/phone'
import { userRepository } from '../../../session/user_repository'
import {
  hasKitCode,
  StartWithoutUsingKitPressed,
  SwitchProfileBloc,
  SwitchProfileFetched,
  SwitchProfileSelected,
  type SwitchProfileState,
} from './switch_profile_bloc'

const sandbox = useSandbox()
const profileCall = '/api/users/v2/select-profile'

const isSettled = ({ status }: SwitchProfileState) => ['success', 'failure', 'selected'].includes(status)

async function openAs(username: string) {
  const { data } = await new AuthenticationRepository().logInWithEmail(username, 'velmor123')
  await userRepository.beginSession({ memberId: data[0]?.memberId, username, token: data[0]?.token })
  const authentication = new AuthenticationBloc()
  const bloc = new SwitchProfileBloc(undefined, authentication)
  const { profiles } = await stateAfter(bloc, new SwitchProfileFetched(), isSettled)
  const choose = async (name: string) => {
    const profile = profiles.find(({ firstName }) => firstName === name)
    if (!profile) throw new Error(`${name} is not in the list`)
    return stateAfter(bloc, new SwitchProfileSelected({ profile }), isSettled)
  }
  return { bloc, profiles, choose, authentication }
}

const session = () => ({ ...userRepository, ...userRepository.getUser() })
const registrations = () => sandbox.requests('/api/users/register-fcm').map(({ body }) => Object(body).profileId)

test('lists the profiles in the order of the response', async () => {
  const { profiles } = await openAs('member@velmor.example')
  expect(profiles.map(({ firstName }) => firstName)).toEqual(['Napat', 'พลอยไพลิน', 'Tawan', 'มาลี'])
  expect(hasKitCode(profiles)).toBe(true)
})

test('switches the session, the push registration and the server to the selected profile', async () => {
  const { choose, authentication } = await openAs('member@velmor.example')
  await choose('Napat')
  expect(userRepository).toMatchObject({ fullname: 'Napat Srisuwan', gender: 'male', isPremium: true })

  const state = await choose('พลอยไพลิน')
  expect(state).toMatchObject({
    status: 'selected',
    kitCodeSelected: 'VD24A10388',
    profileSelected: { profileId: 2002 },
    isPreConsultPaymentDone: null,
  })
  expect(userRepository).toMatchObject({
    profileId: 2002,
    fullname: 'พลอยไพลิน ศรีสุวรรณ',
    shortName: 'พศ',
    gender: 'female',
    kitCode: 'VD24A10388',
    isPremium: false,
  })
  expect(authentication.state.user).toEqual(userRepository.getUser())
  expect(registrations()).toEqual([2001, 2002])
  expect(sandbox.requests(profileCall).at(-1)).toMatchObject({
    headers: { 'profile-id': '2002' },
    body: { profileId: 2002 },
  })
  expect(phone.events().at(-1)).toEqual({ event: 'select_profile', parameters: {} })

  await choose('มาลี')
  expect(userRepository).toMatchObject({ profileId: 2004, kitId: null, kitCode: null, kitStatus: null })
})

test.each([
  ['the server rejects the selection', { body: { status: 'error', message: 'Not today' } }, 'Not today'],
  ['the connection is lost', { drop: true }, null],
])('keeps the previous profile, but not a replaced token, if %s', async (_, fault, errorMessage) => {
  const { choose } = await openAs('member@velmor.example')
  await choose('Napat')
  const { token, ...before } = session()
  sandbox.changeState({ tokens: { 'member@velmor.example': 'renewed' } })
  const release = sandbox.hold(profileCall, fault)
  const selection = choose('มาลี')
  await untilIdle()
  release()

  expect(await selection).toMatchObject({ status: 'failure', errorMessage })

  expect(session()).toEqual({ ...before, token: expect.any(String) })
  expect(userRepository.token).not.toBe(token)
  await until(() => registrations().length === 3)
  expect(registrations()).toEqual([2001, 2004, 2001])
})

test.each([
  ['rejects', { body: { status: 'error' } }],
  ['accepts', {}],
])('keeps the session of a member who signs in before the server %s the selection', async (_, fault) => {
  const { choose } = await openAs('member@velmor.example')
  await choose('Napat')
  const release = sandbox.hold(profileCall, fault)
  const selection = choose('มาลี')
  await untilIdle()
  await userRepository.beginSession({ memberId: 1002, username: 'nokit@velmor.example', token: 'of-another' })
  const before = session()
  release()
  expect((await selection).status).toBe('failure')
  expect(session()).toEqual(before)
})

test('selects the first profile if the user starts without a kit', async () => {
  const { bloc, profiles } = await openAs('nokit@velmor.example')
  expect(hasKitCode(profiles)).toBe(false)
  const state = await stateAfter(bloc, new StartWithoutUsingKitPressed(), isSettled)
  expect(state).toMatchObject({ status: 'selected', hasStartUsingWithoutKit: true, profileSelected: profiles[0] })
})

test('can reload the list after an error', async () => {
  const { bloc } = await openAs('member@velmor.example')
  sandbox.addFaults({ path: '/api/users/v2/profiles', body: { status: 'error' }, times: 1 })
  expect((await stateAfter(bloc, new SwitchProfileFetched(), isSettled)).status).toBe('failure')
  expect((await stateAfter(bloc, new SwitchProfileFetched(), isSettled)).status).toBe('success')
})
