import { stateAfter, useSandbox } from '../../../../sandbox/for_tests'
import { signInAs } from '../../../../sandbox/visitors'
import { phone } from '../../../platform/phone'
import { userRepository } from '../../../session/user_repository'
import { PersonChanged } from '../../../ui/inputs/person_form'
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

test('the app goes on with the new person, and with nothing of the one before', async () => {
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

test.each([
  ['is refused', { body: { status: 'error', message: 'Not today' } }, 'Not today'],
  ['is done, but the answer gets lost', { loseAnswer: true }, null],
])('a person whose profile %s is added once by the next try', async (_, fault, errorMessage) => {
  const bloc = await openForm()
  bloc.add(new PersonChanged({ answers }))
  sandbox.faults({ path: call, ...fault, times: 1 }, { path: '/api/users/register-fcm', status: 500 })
  expect(await submit(bloc)).toMatchObject({ status: 'submissionFailure', errorMessage })
  expect(userRepository.firstName).toBe('Siriporn')

  expect((await submit(bloc)).status).toBe('submissionSuccess')
  expect(userRepository.firstName).toBe('ดวงใจ')
  const headers = { 'x-access-token': userRepository.token ?? '' }
  const { data } = await (await fetch(`${sandbox.url}/api/users/v2/profiles`, { headers })).json()
  expect(data.map(({ firstName }: { firstName: string }) => firstName)).toEqual(['Siriporn', 'ดวงใจ'])
})
