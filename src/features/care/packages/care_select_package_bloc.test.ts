import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../../sandbox/test_users'
import { CareSelectPackageBloc, CareSelectPackageLoaded, type CareSelectPackageState } from './care_select_package_bloc'

const sandbox = useSandbox({ app: 'care' })

const isSettled = ({ status }: CareSelectPackageState) => status === 'success' || status === 'failure'

async function load(bloc = new CareSelectPackageBloc()) {
  const { status, packages, consultPackage } = await stateAfter(bloc, new CareSelectPackageLoaded(), isSettled)
  return { status, packages: packages.map(({ name }) => name), consultation: consultPackage?.packageKey }
}

const allPackages = ['standard', 'silver', 'gold']

test.each([
  ['nokit@velmor.example', 'PRE_CONSULT'],
  ['member@velmor.example', 'PRE_CONSULT_DNA'],
  ['care@velmor.example', undefined],
])('offers all packages to %s, and this consultation: %s', async (email, consultation) => {
  await signInAs(email)
  expect(await load()).toEqual({ status: 'success', packages: allPackages, consultation })
})

test('hides the consultation if it is paid or the payment status is unknown', async () => {
  await signInAs('nokit@velmor.example')
  const withoutConsultation = { status: 'success', packages: allPackages, consultation: undefined }
  sandbox.addFaults({ path: '/api/care/pre-consult', body: { status: 'error' }, times: 1 })
  expect(await load()).toEqual(withoutConsultation)
  sandbox.changeState({ paidConsultations: [2005] })
  expect(await load()).toEqual(withoutConsultation)
})

test('can reload the packages after a failure', async () => {
  await signInAs('nokit@velmor.example')
  const bloc = new CareSelectPackageBloc()
  sandbox.addFaults({ path: '/api/care/packages', drop: true, times: 1 })
  expect(await load(bloc)).toMatchObject({ status: 'failure' })
  expect(await load(bloc)).toMatchObject({ status: 'success', packages: allPackages })
})

test('fails for guests without sending a request', async () => {
  await continueAsGuest()
  expect(await load()).toMatchObject({ status: 'failure', packages: [] })
  expect(sandbox.requests('/api/care')).toEqual([])
})
