import { testSingleRequest } from '../../../../sandbox/single_requests'
import { stateAfter, until, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { AccountRepository } from '../../../api/accounts/account_repository'
import type { EventOf } from '../../../core/bloc'
import { flushDebounced } from '../../../core/debounce'
import { phone } from '../../../platform/phone'
import { userRepository } from '../../../session/user_repository'
import { PersonChanged } from '../../../ui/inputs/person_form'
import type { RegisterKitArguments } from '../route_arguments'
import {
  ConsentsChanged,
  ConsentsFetched,
  RegisterKitBloc,
  RegisterKitIdChanged,
  RegisterKitLoad,
  type RegisterKitState,
  RegisterKitSubmitted,
  SelectUsingChanged,
} from './register_kit_bloc'

const sandbox = useSandbox()
const kitCheck = '/api/users/validate-kit'
const registration = '/api/users/register-kit'

const isLoaded = ({ pageStatus }: RegisterKitState) => pageStatus === 'success' || pageStatus === 'failure'
const isChecked = ({ kitCheckStatus }: RegisterKitState) => kitCheckStatus === 'success' || kitCheckStatus === 'failure'
const isSent = ({ status }: RegisterKitState) => ['invalid', 'submissionSuccess', 'submissionFailure'].includes(status)

async function openForm(args?: RegisterKitArguments): Promise<RegisterKitBloc> {
  const bloc = new RegisterKitBloc(args)
  await stateAfter(bloc, new ConsentsFetched(), ({ consentsStatus }) => consentsStatus === 'success')
  await stateAfter(bloc, new RegisterKitLoad(), isLoaded)
  return bloc
}

const formOf = ({ state }: RegisterKitBloc) => ({
  selectUsing: state.selectUsing,
  firstname: state.firstname.value,
  profileId: state.profile?.profileId ?? null,
})
const choose = (bloc: RegisterKitBloc, selectedUsing: 'itMe' | 'other') =>
  bloc.add(new SelectUsingChanged({ selectedUsing }))

const kanya = { selectUsing: 'itMe', firstname: 'Kanya', profileId: 2005 }
const napat = { selectUsing: 'itMe', firstname: 'Napat', profileId: 2001 }
const mali = { selectUsing: 'other', firstname: 'มาลี', profileId: 2004 }
const newPerson = { selectUsing: 'other', firstname: '', profileId: null }

const mother = {
  firstname: ' Malee ',
  lastname: 'Wongsakul',
  gender: 'female',
  birthdate: '05/03/1960',
  bloodGroup: null,
  height: '155.5',
  weight: '58',
  phone: '0898765432',
  ethnicity: [
    { id: 2, name: 'Chinese' },
    { id: 1, name: 'Thai' },
  ],
}
const agreed = new ConsentsChanged({ consents: ['privacy-consent', 'analysis-consent'] })
function fill(bloc: RegisterKitBloc, ...events: EventOf<RegisterKitBloc>[]): void {
  for (const event of events) bloc.add(event)
}
const submit = (bloc: RegisterKitBloc) => stateAfter(bloc, new RegisterKitSubmitted(), isSent)
const sentRegistrations = () => sandbox.requests(registration).map(({ body }) => body)

describe('selecting the owner', () => {
  test.each<[string, string, RegisterKitArguments, object, object]>([
    ['a member without a kit', 'nokit', {}, kanya, newPerson],
    ['a member without a kit, by profile ID', 'nokit', { profileId: 2005, selectUsing: 'other' }, kanya, newPerson],
    ['another person', 'nokit', { selectUsing: 'other' }, newPerson, kanya],
    ['a member with a kit', 'member', {}, newPerson, newPerson],
    ['a member with a kit, by profile ID', 'member', { profileId: 2001 }, newPerson, newPerson],
    ['another profile without a kit', 'member', { profileId: 2004 }, mali, mali],
    ['another profile with a kit', 'member', { profileId: 2002 }, newPerson, newPerson],
  ])('fills in the form for %s', async (_, account, args, initial, other) => {
    await signInAs(`${account}@velmor.example`)
    const bloc = await openForm(args)
    expect(formOf(bloc)).toEqual(initial)
    choose(bloc, bloc.state.selectUsing === 'itMe' ? 'other' : 'itMe')
    expect(formOf(bloc)).toEqual(other)
  })

  test('fails if the other profile can’t be loaded', async () => {
    await signInAs('member@velmor.example')
    sandbox.addFaults({ path: '/api/users/account/memberProfile', body: { status: 'error', message: 'Not today' } })
    const { state } = await openForm({ profileId: 2004 })
    expect(state).toMatchObject({ pageStatus: 'failure', errorMessage: 'Not today' })
  })

  test('offers the member and the other profile as owners if neither has a kit', async () => {
    await signInAs('member@velmor.example')
    const { data } = await new AccountRepository().getAccount()
    const withoutKit = { ...data, birthDate: '1988-06-14', createdAt: null, updatedAt: null, kitId: null }
    sandbox.addFaults({ path: '/api/users/account', body: { status: 'success', data: withoutKit }, times: 1 })
    const bloc = await openForm({ profileId: 2004 })
    expect(formOf(bloc)).toEqual(mali)
    choose(bloc, 'itMe')
    expect(formOf(bloc)).toEqual(napat)
  })
})

test('creates a profile for another person, and switches to it', async () => {
  await signInAs('nokit@velmor.example')
  const bloc = await openForm({ profileId: userRepository.profileId })
  choose(bloc, 'other')
  fill(bloc, new RegisterKitIdChanged({ kitId: '2612040002' }), new PersonChanged({ answers: mother }), agreed)
  expect(await submit(bloc)).toMatchObject({ status: 'submissionSuccess', packageId: 2, packageName: 'Premium' })
  expect(sentRegistrations()).toEqual([
    {
      profileId: null,
      isMainKit: false,
      kitCode: '2612040002',
      firstName: 'Malee',
      lastName: 'Wongsakul',
      gender: 'female',
      biologicalSex: null,
      birthDate: '1960-03-05',
      bloodGroup: null,
      height: 155.5,
      weight: 58,
      phone: '0898765432',
      ethnicity: [2, 1],
    },
  ])
  expect(userRepository).toMatchObject({
    fullname: 'Malee Wongsakul',
    shortName: 'MW',
    kitCode: '2612040002',
    isPremium: true,
  })
  expect(phone.events().at(-1)).toEqual({ event: 'register_kit', parameters: { kit_package_name: 'Premium' } })
})

test('keeps profile data that the form does not contain', async () => {
  await signInAs('nokit@velmor.example')
  const bloc = await openForm()
  fill(bloc, new RegisterKitIdChanged({ kitId: '2612040001' }), agreed)
  sandbox.addFaults({ path: '/api/users/register-fcm', status: 500 })
  expect((await submit(bloc)).status).toBe('submissionSuccess')
  expect(sentRegistrations()).toMatchObject([
    { profileId: 2005, isMainKit: true, biologicalSex: 'female', ethnicity: [1] },
  ])
})

test('sends nothing until the form is complete and all consents are accepted', async () => {
  await signInAs('nokit@velmor.example')
  sandbox.addFaults({ path: '/api/consent', status: 500, times: 1 })
  const bloc = new RegisterKitBloc({ selectUsing: 'other' })
  await stateAfter(bloc, new ConsentsFetched(), ({ consentsStatus }) => consentsStatus === 'failure')
  await stateAfter(bloc, new RegisterKitLoad(), isLoaded)
  expect((await submit(bloc)).status).toBe('invalid')

  fill(bloc, new RegisterKitIdChanged({ kitId: '2612040001' }), new PersonChanged({ answers: mother }), agreed)
  bloc.add(new RegisterKitSubmitted())
  await stateAfter(bloc, new ConsentsFetched(), ({ consentsStatus }) => consentsStatus === 'success')
  fill(bloc, new ConsentsChanged({ consents: ['privacy-consent'] }))
  bloc.add(new RegisterKitSubmitted())
  await untilIdle()
  expect(bloc.state.status).toBe('invalid')
  expect(sentRegistrations()).toEqual([])
})

test('can be sent again after a rejection', async () => {
  await signInAs('nokit@velmor.example')
  const bloc = await openForm({ selectUsing: 'other' })
  fill(bloc, new RegisterKitIdChanged({ kitId: '2612040001' }), new PersonChanged({ answers: mother }), agreed)
  sandbox.addFaults({ path: registration, body: { status: 'error', message: 'Not today' }, times: 1 })
  const failed = await submit(bloc)
  expect(failed).toMatchObject({
    status: 'submissionFailure',
    errorMessage: 'Not today',
    firstname: { value: ' Malee ' },
  })
  expect(userRepository.firstName).toBe('Kanya')

  expect((await submit(bloc)).status).toBe('submissionSuccess')
  expect(userRepository).toMatchObject({ firstName: 'Malee', kitCode: '2612040001' })
})

testSingleRequest('registering a kit', sandbox, {
  call: registration,
  lookup: '/api/users/v2/profiles',
  switchesProfile: true,
  start: () => signInAs('nokit@velmor.example'),
  count: async () => {
    const { data } = await new AccountRepository().getProfiles()
    return data.filter(({ kitCode }) => kitCode === '2612040001').length
  },
  send: async (taps) => {
    const bloc = await openForm({ selectUsing: 'other' })
    fill(bloc, new RegisterKitIdChanged({ kitId: '2612040001' }), new PersonChanged({ answers: mother }), agreed)
    for (let tap = 1; tap < taps; tap += 1) bloc.add(new RegisterKitSubmitted())
    const { status, errorMessage } = await submit(bloc)
    return status === 'submissionSuccess' ? 'done' : errorMessage === null ? 'unclear' : 'refused'
  },
})

test('keeps the current profile if the form was closed before the response', async () => {
  await signInAs('nokit@velmor.example')
  const release = sandbox.hold(registration)
  const bloc = await openForm({ selectUsing: 'other' })
  fill(bloc, new RegisterKitIdChanged({ kitId: '2612040001' }), new PersonChanged({ answers: mother }), agreed)
  bloc.add(new RegisterKitSubmitted())
  await until(() => sentRegistrations().length > 0)
  bloc.close()
  release()
  await untilIdle()
  expect(userRepository).toMatchObject({ firstName: 'Kanya', kitCode: null })
})

test('does not take the kit of another person for the new registration', async () => {
  await signInAs('nokit@velmor.example')
  const register = async (firstname: string) => {
    const bloc = await openForm({ selectUsing: 'other' })
    const answers = { ...mother, firstname }
    fill(bloc, new RegisterKitIdChanged({ kitId: '2612040001' }), new PersonChanged({ answers }), agreed)
    return submit(bloc)
  }
  expect((await register('Malee')).status).toBe('submissionSuccess')
  expect(await register('Somchai')).toMatchObject({ status: 'submissionFailure', errorMessage: expect.any(String) })
})

describe('checking the kit code', () => {
  async function check(bloc: RegisterKitBloc, kitId: string) {
    fill(bloc, new RegisterKitIdChanged({ kitId }))
    const state = stateAfter(bloc, new ConsentsFetched(), isChecked)
    flushDebounced('validate-kit-input')
    return state
  }

  const refusal = { status: 404, body: { status: 'error', code: 'KIT_NOT_FOUND' } }
  test.each([
    ['accepts a valid code', '2612040002', {}, null],
    ['rejects an unknown code', '123', {}, 'KIT_NOT_FOUND'],
    ['rejects the code of a registered kit', 'VD24A10387', {}, 'KIT_ALREADY_REGISTERED'],
    ['rejects a code for an unknown reason', '2612040002', { body: { status: 'error', code: 'RECALLED' } }, 'other'],
    ['rejects a code with an HTTP error', '2612040002', refusal, 'KIT_NOT_FOUND'],
    ['allows another check after a lost connection', '2612040002', { drop: true }, 'noAnswer'],
  ])('%s', async (_, kitId, fault, reason) => {
    await signInAs('nokit@velmor.example')
    const bloc = new RegisterKitBloc()
    if (Object.keys(fault).length > 0) sandbox.addFaults({ path: kitCheck, ...fault, times: 1 })
    const state = await check(bloc, kitId)
    expect(state.kitCheckError).toBe(reason && `validation.kitValidation.${reason}`)
    expect(state.kitData).toEqual(reason ? null : { packageId: 2, isPremium: true, packageName: null })
    if (reason === 'noAnswer') expect((await check(bloc, kitId)).kitCheckStatus).toBe('success')
  })

  test("keeps the server's message if the app does not know the reason", async () => {
    await signInAs('nokit@velmor.example')
    sandbox.addFaults({ path: kitCheck, body: { status: 'error', code: 'RECALLED', message: 'Recalled' } })
    const state = await check(new RegisterKitBloc(), '2612040002')
    expect(state).toMatchObject({ kitCheckError: null, kitCheckMessage: 'Recalled' })
  })

  test('ignores the response for a code that has been replaced', async () => {
    await signInAs('nokit@velmor.example')
    const bloc = new RegisterKitBloc()
    const release = sandbox.hold(kitCheck, { times: 1 })
    fill(bloc, new RegisterKitIdChanged({ kitId: '123' }))
    flushDebounced('validate-kit-input')
    await untilIdle()
    expect(await check(bloc, '2612040002')).toMatchObject({ kitCheckStatus: 'success' })
    release()
    await untilIdle()
    expect(bloc.state).toMatchObject({ kitCheckStatus: 'success', kitCheckError: null })

    // Scanning the same code again sends no request.
    fill(bloc, new RegisterKitIdChanged({ kitId: '2612040002' }))
    flushDebounced('validate-kit-input')
    expect(sandbox.requests(kitCheck)).toHaveLength(2)
  })
})

test('opens an empty form for an account without a profile', async () => {
  await signInAs('nokit@velmor.example')
  sandbox.addFaults(
    { path: '/api/users/account', body: { status: 'success', data: null } },
    { path: '/api/users/v2/profiles', body: { status: 'success', data: [] } },
  )
  expect(formOf(await openForm())).toEqual(newPerson)
})

test.each([
  ['/api/users/account', 'failure'],
  ['/api/users/v2/profiles', 'failure'],
  ['/api/users/ethnicity', 'failure'],
  ['/api/users/configurations', 'success'],
])('if the request %s fails, the page status is %s', async (path, pageStatus) => {
  await signInAs('nokit@velmor.example')
  const bloc = new RegisterKitBloc()
  sandbox.addFaults({ path, status: 500, times: 1 })
  expect((await stateAfter(bloc, new RegisterKitLoad(), isLoaded)).pageStatus).toBe(pageStatus)
  expect((await stateAfter(bloc, new RegisterKitLoad(), isLoaded)).pageStatus).toBe('success')
})
