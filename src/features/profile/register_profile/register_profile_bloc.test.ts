import { testSingleRequest } from '../../../../sandbox/single_requests'
import { stateAfter, until, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { AccountRepository } from '../../../api/accounts/account_repository'
import { purses } from '../../../api/single_request'
import { phone } from '../../../platform/phone'
import { userRepository } from '../../../session/user_repository'
import { PersonChanged } from '../../../ui/inputs/person_form'
import { SwitchProfileBloc, SwitchProfileFetched } from '../switch_profile/switch_profile_bloc'
import {
  RegisterProfileBloc,
  RegisterProfileLoad,
  type RegisterProfileState,
  RegisterProfileSubmitted,
} from './register_profile_bloc'

const sandbox = useSandbox({ app: 'care' })
const call = '/api/users/addProfile'

const isLoaded = ({ pageStatus }: RegisterProfileState) => pageStatus === 'success' || pageStatus === 'failure'
const isSent = ({ status }: RegisterProfileState) => /invalid|Success|Failure/.test(status)
const submit = (bloc: RegisterProfileBloc) => stateAfter(bloc, new RegisterProfileSubmitted(), isSent)

async function openForm(): Promise<RegisterProfileBloc> {
  await signInAs('care@velmor.example')
  const bloc = new RegisterProfileBloc()
  await stateAfter(bloc, new RegisterProfileLoad(), isLoaded)
  return bloc
}

const answers = {
  firstname: 'ดวงใจ',
  lastname: 'Maneerat',
  gender: 'female',
  birthdate: '21/09/1951',
  bloodGroup: 'AB',
  height: '150',
  weight: '49.5',
  phone: '0812345678',
  ethnicity: [{ id: 3, name: 'Malay' }],
}

test('adds a profile, and replaces the data of the previous one in the session', async () => {
  const bloc = await openForm()
  expect((await submit(bloc)).status).toBe('invalid')
  expect(sandbox.requests(call)).toEqual([])

  bloc.add(new PersonChanged({ answers }))
  const outcome = submit(bloc)
  bloc.add(new RegisterProfileSubmitted())
  expect((await outcome).status).toBe('submissionSuccess')
  expect(sandbox.requests(call)).toHaveLength(1)
  expect(sandbox.requests(call)[0]?.body).toMatchObject({
    firstName: 'ดวงใจ',
    biologicalSex: null,
    birthDate: '1951-09-21',
    ethnicity: [3],
    mainProfile: false,
  })
  expect(userRepository).toMatchObject({
    fullname: 'ดวงใจ Maneerat',
    shortName: 'ดM',
    profileImage: null,
    kitId: null,
    kitCode: null,
    careMemberId: null,
    carePackage: null,
  })
  const { profileId } = userRepository
  expect(phone.events().at(-1)).toEqual({ event: 'register_profile', parameters: { profileId } })
})

test('keeps the current profile if the server rejects the new one', async () => {
  const bloc = await openForm()
  bloc.add(new PersonChanged({ answers }))
  sandbox.addFaults({ path: call, body: { status: 'error', message: 'Not today' } })
  expect(await submit(bloc)).toMatchObject({ status: 'submissionFailure', errorMessage: 'Not today' })
  expect(userRepository.firstName).toBe('Siriporn')
})

test('asks before it adds another person while an earlier attempt is unconfirmed', async () => {
  const bloc = await openForm()
  bloc.add(new PersonChanged({ answers }))
  sandbox.addFaults({ path: call, loseResponse: true, times: 1 })
  sandbox.addFaults({ path: '/api/users/v2/profiles', drop: true })
  expect(await submit(bloc)).toMatchObject({ status: 'submissionFailure', isUnconfirmed: true })
  expect(Object.values(purses.values).map((purse) => purse.attempt?.sent)).toEqual([null])

  bloc.add(new PersonChanged({ answers: { firstname: 'Duangjai' } }))
  expect(await submit(bloc)).toMatchObject({ status: 'submissionFailure', isUnconfirmed: true })
  expect(sandbox.requests(call)).toHaveLength(1)
  const confirmed = await stateAfter(bloc, new RegisterProfileSubmitted({ isAgreed: true }), isSent)
  expect(confirmed.status).toBe('submissionSuccess')
  expect(userRepository.firstName).toBe('Duangjai')
})

test('updates the list of profiles if the page closes before the response', async () => {
  const bloc = await openForm()
  bloc.add(new PersonChanged({ answers }))
  const release = sandbox.hold(call)
  bloc.add(new RegisterProfileSubmitted())
  await until(() => sandbox.requests(call).length > 0)
  bloc.close()
  const list = new SwitchProfileBloc()
  await stateAfter(list, new SwitchProfileFetched(), ({ status }) => status === 'success')
  const isListed = () => list.state.profiles.some(({ firstName }) => firstName === answers.firstname)
  expect(isListed()).toBe(false)
  release()
  await until(isListed)
  list.close()
})

testSingleRequest('adding a profile', sandbox, {
  call,
  lookup: '/api/users/v2/profiles',
  isPayment: true,
  switchesProfile: true,
  start: () => signInAs('care@velmor.example'),
  count: async () => (await new AccountRepository().getProfiles()).data.length,
  send: async (taps, isAgreed) => {
    const bloc = new RegisterProfileBloc()
    bloc.add(new PersonChanged({ answers }))
    const event = new RegisterProfileSubmitted({ isAgreed })
    for (let tap = 1; tap < taps; tap += 1) bloc.add(event)
    const { status, isUnconfirmed } = await stateAfter(bloc, event, isSent)
    return status === 'submissionSuccess' ? 'done' : isUnconfirmed ? 'unclear' : 'refused'
  },
})
