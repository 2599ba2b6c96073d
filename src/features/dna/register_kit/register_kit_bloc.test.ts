import { stateAfter, until, untilIdle, useSandbox } from '../../../../sandbox/for_tests'
import { testSingleRequest } from '../../../../sandbox/single_requests'
import { signInAs } from '../../../../sandbox/visitors'
import { AccountRepository } from '../../../api/accounts/account_repository'
import { attemptsInProgress } from '../../../api/single_request'
import type { EventOf } from '../../../core/bloc'
import { flushDebounced } from '../../../core/debounce'
import { phone } from '../../../platform/phone'
import { userRepository } from '../../../session/user_repository'
import { PersonChanged } from '../../../ui/inputs/person_form'
import type { RegisterKitArguments } from '../route_arguments'
import {
  ConsentsChanged,
  ConsentsFetched,
  isAcceptTerms,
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

async function openForm(opening?: RegisterKitArguments): Promise<RegisterKitBloc> {
  const bloc = new RegisterKitBloc(opening)
  await stateAfter(bloc, new ConsentsFetched(), ({ consentsStatus }) => consentsStatus === 'success')
  await stateAfter(bloc, new RegisterKitLoad(), isLoaded)
  return bloc
}

const ofForm = ({ state }: RegisterKitBloc) => ({
  selectUsing: state.selectUsing,
  firstname: state.firstname.value,
  profileId: state.profile?.profileId ?? null,
})
const choose = (bloc: RegisterKitBloc, selectedUsing: 'itMe' | 'other') =>
  bloc.add(new SelectUsingChanged({ selectedUsing }))

const kanya = { selectUsing: 'itMe', firstname: 'Kanya', profileId: 2005 }
const napat = { selectUsing: 'itMe', firstname: 'Napat', profileId: 2001 }
const mali = { selectUsing: 'other', firstname: 'มาลี', profileId: 2004 }
const somebodyNew = { selectUsing: 'other', firstname: '', profileId: null }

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
const sent = () => sandbox.requests(registration).map(({ body }) => body)

describe('whose kit it is', () => {
  test.each<[string, string, RegisterKitArguments, object, object]>([
    ['a member without a kit', 'nokit', {}, kanya, somebodyNew],
    ['the same from the own profile', 'nokit', { profileId: 2005, selectUsing: 'other' }, kanya, somebodyNew],
    ['the same for somebody new', 'nokit', { selectUsing: 'other' }, somebodyNew, kanya],
    ['a member with a kit', 'member', {}, somebodyNew, somebodyNew],
    ['the same from the own profile', 'member', { profileId: 2001 }, somebodyNew, somebodyNew],
    ['the same from that of a relative without', 'member', { profileId: 2004 }, mali, mali],
    ['the same from that of a relative with one', 'member', { profileId: 2002 }, somebodyNew, somebodyNew],
  ])('%s', async (_, who, opening, first, other) => {
    await signInAs(`${who}@velmor.example`)
    const bloc = await openForm(opening)
    expect(ofForm(bloc)).toEqual(first)
    choose(bloc, bloc.state.selectUsing === 'itMe' ? 'other' : 'itMe')
    expect(ofForm(bloc)).toEqual(other)
  })

  test('a relative whose record is refused is not taken for somebody new', async () => {
    await signInAs('member@velmor.example')
    sandbox.faults({ path: '/api/users/account/memberProfile', body: { status: 'error', message: 'Not today' } })
    const { state } = await openForm({ profileId: 2004 })
    expect(state).toMatchObject({ pageStatus: 'failure', errorMessage: 'Not today' })
  })

  test('the member’s own kit goes to the member, also from the profile of a relative', async () => {
    await signInAs('member@velmor.example')
    const { data } = await new AccountRepository().getAccount()
    const withoutKit = { ...data, birthDate: '1988-06-14', createdAt: null, updatedAt: null, kitId: null }
    sandbox.faults({ path: '/api/users/account', body: { status: 'success', data: withoutKit }, times: 1 })
    const bloc = await openForm({ profileId: 2004 })
    expect(ofForm(bloc)).toEqual(mali)
    choose(bloc, 'itMe')
    expect(ofForm(bloc)).toEqual(napat)
  })
})

test('a kit for mother makes a profile of hers, with whom the whole app goes on', async () => {
  await signInAs('nokit@velmor.example')
  const bloc = await openForm({ profileId: userRepository.profileId })
  choose(bloc, 'other')
  fill(bloc, new RegisterKitIdChanged({ kitId: '2612040002' }), new PersonChanged({ answers: mother }), agreed)
  expect(await submit(bloc)).toMatchObject({ status: 'submissionSuccess', packageId: 2, packageName: 'Premium' })
  expect(sent()).toEqual([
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

test('a kit of one’s own keeps what the form does not ask', async () => {
  await signInAs('nokit@velmor.example')
  const bloc = await openForm()
  fill(bloc, new RegisterKitIdChanged({ kitId: '2612040001' }), agreed)
  sandbox.faults({ path: '/api/users/register-fcm', status: 500 })
  expect((await submit(bloc)).status).toBe('submissionSuccess')
  expect(sent()).toMatchObject([{ profileId: 2005, isMainKit: true, biologicalSex: 'female', ethnicity: [1] }])
})

test('nothing is sent before all is filled in and agreed to', async () => {
  await signInAs('nokit@velmor.example')
  sandbox.faults({ path: '/api/consent', status: 500, times: 1 })
  const bloc = new RegisterKitBloc({ selectUsing: 'other' })
  await stateAfter(bloc, new ConsentsFetched(), ({ consentsStatus }) => consentsStatus === 'failure')
  await stateAfter(bloc, new RegisterKitLoad(), isLoaded)
  expect((await submit(bloc)).status).toBe('invalid')

  fill(bloc, new RegisterKitIdChanged({ kitId: '2612040001' }), new PersonChanged({ answers: mother }), agreed)
  bloc.add(new RegisterKitSubmitted())
  expect(isAcceptTerms(bloc.state)).toBe(false)
  await stateAfter(bloc, new ConsentsFetched(), ({ consentsStatus }) => consentsStatus === 'success')
  expect(isAcceptTerms(bloc.state)).toBe(true)
  fill(bloc, new ConsentsChanged({ consents: ['privacy-consent'] }))
  expect(isAcceptTerms(bloc.state)).toBe(false)
  bloc.add(new RegisterKitSubmitted())
  await untilIdle()
  expect(sent()).toEqual([])
})

test('a registration that is refused can be sent again', async () => {
  await signInAs('nokit@velmor.example')
  const bloc = await openForm({ selectUsing: 'other' })
  fill(bloc, new RegisterKitIdChanged({ kitId: '2612040001' }), new PersonChanged({ answers: mother }), agreed)
  sandbox.faults({ path: registration, body: { status: 'error', message: 'Not today' }, times: 1 })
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

testSingleRequest('a kit', sandbox, {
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

test('whoever has left the form before the response goes on with the current profile', async () => {
  await signInAs('nokit@velmor.example')
  const release = sandbox.hold(registration)
  const bloc = await openForm({ selectUsing: 'other' })
  fill(bloc, new RegisterKitIdChanged({ kitId: '2612040001' }), new PersonChanged({ answers: mother }), agreed)
  bloc.add(new RegisterKitSubmitted())
  await until(() => sent().length > 0)
  bloc.close()
  release()
  await until(() => attemptsInProgress.size === 0)
  await untilIdle()
  expect(userRepository).toMatchObject({ firstName: 'Kanya', kitCode: null })
})

test('a kit that was registered before the app was killed is recognized by its code', async () => {
  await signInAs('nokit@velmor.example')
  const request = { path: registration, loseAnswer: true, hang: true }
  sandbox.faults(request)
  const killed = await openForm({ selectUsing: 'other' })
  fill(killed, new RegisterKitIdChanged({ kitId: '2612040001' }), new PersonChanged({ answers: mother }), agreed)
  killed.add(new RegisterKitSubmitted())
  await untilIdle()
  attemptsInProgress.clear()

  const bloc = await openForm({ selectUsing: 'other' })
  fill(bloc, new RegisterKitIdChanged({ kitId: '2612040001' }))
  flushDebounced('validate-kit-input')
  await until(() => bloc.state.status === 'submissionSuccess')
  expect(userRepository).toMatchObject({ firstName: 'Malee', kitCode: '2612040001' })
})

describe('the code of the kit', () => {
  /** What the field says once the typing has paused. */
  async function check(bloc: RegisterKitBloc, kitId: string) {
    fill(bloc, new RegisterKitIdChanged({ kitId }))
    const state = stateAfter(bloc, new ConsentsFetched(), isChecked)
    flushDebounced('validate-kit-input')
    return state
  }

  test.each([
    ['a good one', '2612040002', {}, null],
    ['an unknown one', '123', {}, 'KIT_NOT_FOUND'],
    ['one in use', 'VD24A10387', {}, 'KIT_ALREADY_REGISTERED'],
    ['one refused for a new reason', '2612040002', { body: { status: 'error', code: 'RECALLED' } }, 'other'],
    ['without a connection', '2612040002', { drop: true }, 'noAnswer'],
  ])('%s', async (_, kitId, fault, reason) => {
    await signInAs('nokit@velmor.example')
    const bloc = new RegisterKitBloc()
    if (Object.keys(fault).length > 0) sandbox.faults({ path: kitCheck, ...fault, times: 1 })
    const state = await check(bloc, kitId)
    expect(state.kitCheckError).toBe(reason && `validation.kitValidation.${reason}`)
    expect(state.kitData).toEqual(reason ? null : { packageId: 2, isPremium: true, packageName: null })
    if (reason === 'noAnswer') expect((await check(bloc, kitId)).kitCheckStatus).toBe('success')
  })

  test('an answer counts only for the code that is still there', async () => {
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

    fill(bloc, new RegisterKitIdChanged({ kitId: '2612040002' })) // scanned once more
    flushDebounced('validate-kit-input')
    expect(sandbox.requests(kitCheck)).toHaveLength(2)
  })
})

test.each([
  ['/api/users/account', 'failure'],
  ['/api/users/v2/profiles', 'failure'],
  ['/api/users/ethnicity', 'failure'],
  ['/api/users/configurations', 'success'],
])('a failure of %s leads to %s', async (path, pageStatus) => {
  await signInAs('nokit@velmor.example')
  const bloc = new RegisterKitBloc()
  sandbox.faults({ path, status: 500, times: 1 })
  expect((await stateAfter(bloc, new RegisterKitLoad(), isLoaded)).pageStatus).toBe(pageStatus)
  expect((await stateAfter(bloc, new RegisterKitLoad(), isLoaded)).pageStatus).toBe('success')
})
