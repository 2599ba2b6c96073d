import { stateAfter, until, untilIdle, useSandbox } from '../../../../sandbox/for_tests'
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

/** The list of profiles as this member sees it. */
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

test('lists the family in the order of the server', async () => {
  const { profiles } = await openAs('member@velmor.example')
  expect(profiles.map(({ firstName }) => firstName)).toEqual(['Napat', 'พลอยไพลิน', 'Tawan', 'มาลี'])
  expect(hasKitCode(profiles)).toBe(true)
})

test('a choice changes everything that the app says of its user, here and on the server', async () => {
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
})

test.each([
  ['refuses', { body: { status: 'error', message: 'Not today' } }, 'Not today'],
  ['does not answer', { drop: true }, null],
])('a choice that the server %s changes nothing', async (_, fault, errorMessage) => {
  const { choose } = await openAs('member@velmor.example')
  await choose('Napat')
  const before = session()
  sandbox.faults({ path: profileCall, ...fault })

  expect(await choose('มาลี')).toMatchObject({ status: 'failure', errorMessage })

  expect(session()).toEqual(before)
  await until(() => registrations().length === 3)
  expect(registrations()).toEqual([2001, 2004, 2001])
})

test.each([
  ['refuses', { body: { status: 'error' } }],
  ['accepts', {}],
])('a choice that the server %s too late changes nothing for who is here by then', async (_, fault) => {
  const { choose } = await openAs('member@velmor.example')
  await choose('Napat')
  const release = sandbox.hold(profileCall, fault)
  const choice = choose('มาลี')
  await untilIdle()
  await userRepository.beginSession({ memberId: 1002, username: 'nokit@velmor.example', token: 'of-another' })
  const before = session()
  release()
  expect((await choice).status).toBe('failure')
  expect(session()).toEqual(before)
})

test('without any kit the member goes on with the first profile', async () => {
  const { bloc, profiles } = await openAs('nokit@velmor.example')
  expect(hasKitCode(profiles)).toBe(false)
  const state = await stateAfter(bloc, new StartWithoutUsingKitPressed(), isSettled)
  expect(state).toMatchObject({ status: 'selected', hasStartUsingWithoutKit: true, profileSelected: profiles[0] })
})

test.each([{ status: 'error' }, { status: 'success', data: [] }])(
  'a list that comes as %j can be asked for again',
  async (body) => {
    const { bloc } = await openAs('member@velmor.example')
    sandbox.faults({ path: '/api/users/v2/profiles', body, times: 1 })
    expect((await stateAfter(bloc, new SwitchProfileFetched(), isSettled)).status).toBe('failure')
    expect((await stateAfter(bloc, new SwitchProfileFetched(), isSettled)).status).toBe('success')
  },
)
