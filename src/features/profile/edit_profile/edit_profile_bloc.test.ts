import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { AccountRepository } from '../../../api/accounts/account_repository'
import { userRepository } from '../../../session/user_repository'
import { PersonChanged } from '../../../ui/inputs/person_form'
import { EditProfileBloc, type EditProfileState, ProfileToEditFetched, ProfileUpdated } from './edit_profile_bloc'

const sandbox = useSandbox()
const profileCall = '/api/users/profile'

const isSettled = ({ status }: EditProfileState) => ['submissionSuccess', 'submissionFailure'].includes(status)
const save = (bloc: EditProfileBloc) => stateAfter(bloc, new ProfileUpdated(), isSettled)
const recordOnServer = async () =>
  (await new AccountRepository().getAccountByProfileId(userRepository.profileId ?? 0)).data

async function openForm(email = 'member@velmor.example') {
  await signInAs(email)
  const bloc = new EditProfileBloc()
  await stateAfter(bloc, new ProfileToEditFetched(), ({ pageStatus }) => pageStatus === 'success')
  return bloc
}

test('saves only the changed fields, and updates the session', async () => {
  const bloc = await openForm()
  const before = await recordOnServer()
  bloc.add(new PersonChanged({ answers: { firstname: 'Nat ', weight: '72.5' } }))
  sandbox.addFaults({ path: profileCall, method: 'PATCH', loseResponse: true, times: 1 })
  expect((await save(bloc)).profile).toMatchObject({ firstName: 'Nat', weight: 72.5 })

  expect(userRepository).toMatchObject({ fullname: 'Nat Srisuwan', shortName: 'NS' })
  const { updatedAt, ...after } = (await recordOnServer()) ?? {}
  expect(after).toEqual({ ...before, firstName: 'Nat', weight: 72.5, updatedAt: undefined })
})

test('requires a birth date, and sends no request without it', async () => {
  await signInAs('member@velmor.example')
  const body = { status: 'success', data: { profileId: userRepository.profileId, firstName: 'Napat', birthDate: null } }
  sandbox.addFaults({ path: '/api/users/account/memberProfile', body })
  const bloc = await openForm()
  expect(bloc.state).toMatchObject({ status: 'invalid', birthdate: { error: 'validation.required' } })
  bloc.add(new ProfileUpdated())
  expect(bloc.state.status).toBe('invalid')
  expect(sandbox.requests(profileCall)).toEqual([])
})

test.each([
  ['a member with a kit', true, 'member@velmor.example', {}],
  ['a member without a kit', false, 'nokit@velmor.example', {}],
  ['a disabled question', false, 'member@velmor.example', { body: { status: 'success', data: true } }],
  ['a setting that cannot be loaded', true, 'member@velmor.example', { drop: true }],
])('for %s, isBloodGroupAsked is %s', async (_, isBloodGroupAsked, email, fault) => {
  sandbox.addFaults({ path: '/api/users/configurations', ...fault }, { path: '/api/users/ethnicity', drop: true })
  expect((await openForm(email)).state).toMatchObject({ isBloodGroupAsked, status: 'valid' })
})

test('reports why the server rejects the changes, and can be retried', async () => {
  const bloc = await openForm()
  bloc.add(new PersonChanged({ answers: { lastname: 'Chan' } }))
  sandbox.addFaults({ path: profileCall, body: { status: 'error', message: 'Not today' }, times: 1 })
  expect(await save(bloc)).toMatchObject({ status: 'submissionFailure', errorMessage: 'Not today' })
  expect(userRepository.lastName).toBe('Srisuwan')
  expect(await save(bloc)).toMatchObject({ status: 'submissionSuccess', profile: { lastName: 'Chan' } })
})

test('does not change the session if the user switches profiles before the response', async () => {
  const bloc = await openForm()
  bloc.add(new PersonChanged({ answers: { firstname: 'Nat' } }))
  const release = sandbox.hold(profileCall)
  const saved = save(bloc)
  await untilIdle()
  await userRepository.update({ profileId: 2002, firstName: 'พลอยไพลิน' })
  // Let the reload of the profile fail, because it would replace the name.
  sandbox.addFaults({ path: '/api/users/account/memberProfile', drop: true })
  release()
  await saved
  expect(sandbox.requests(profileCall)).toMatchObject([{ body: { profileId: 2001, firstName: 'Nat' } }])
  expect(userRepository.firstName).toBe('พลอยไพลิน')
})
