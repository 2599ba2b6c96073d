import { stateAfter, until, untilIdle, useSandbox } from '../../../sandbox/test_helpers'
import { signInAs } from '../../../sandbox/test_users'
import { sharedPrefs } from '../../session/shared_prefs'
import { userRepository } from '../../session/user_repository'
import {
  FetchEvent,
  GetScanResultEvent,
  GetVelmorScanHistory,
  GetVelmorScanPackages,
  jobIdOf,
  SelectedScanPlanEvent,
  SetImageEvent,
  SetProcessInitial,
  SwitchProfileEvent,
  UploadCanceled,
  UploadImageEvent,
  usableScans,
  VelmorScanBloc,
  type VelmorScanState,
} from './velmor_scan_bloc'

const sandbox = useSandbox()
const uploadCall = '/api/ai/food-suggest/process'
const resultCall = '/api/ai/food-suggest/result'
const canceledJob = { status: 'CANCELLED', result: [{ foodName: 'Tom yum', isFood: true }] }
const balanceCall = '/api/ai/food-suggest/credit-balance'
const packageCall = '/api/ai/food-suggest/current-package'
const refused = { status: 'error', code: 'OTHER' }
const uploads = () => sandbox.requests(uploadCall).length

const isLoaded = ({ status }: VelmorScanState) => status === 'success' || status === 'failure'
const isSent = ({ job }: VelmorScanState) => job.uploadStatus !== 'inProgress'
const isProcessed = ({ job }: VelmorScanState) =>
  job.uploadStatus !== 'inProgress' && !('processStatus' in job && job.processStatus === 'inProgress')

let bloc: VelmorScanBloc
beforeEach(async () => {
  await signInAs('member@velmor.example')
  bloc = new VelmorScanBloc()
  await stateAfter(bloc, new FetchEvent(), isLoaded)
  const photo = { uri: 'data:image/jpeg;base64,/9j/', name: 'menu.jpeg' }
  bloc.add(new SetImageEvent({ croppedImage: photo }))
})
afterEach(() => bloc.close())

const upload = () => stateAfter(bloc, new UploadImageEvent(), isSent)
const firstDish = ({ job }: VelmorScanState) => ('menus' in job ? job.menus[0] : undefined)
const findDishes = () => stateAfter(bloc, new GetScanResultEvent(), isProcessed)

test('finds dishes with advice for the user, and uses one scan', async () => {
  expect((await upload()).job).toMatchObject({ uploadStatus: 'success' })
  const shown: number[] = []
  bloc.subscribe((_, { percent }) => shown.push(percent))
  expect(firstDish(await findDishes())).toMatchObject({ foodName: 'ปลากะพงนึ่งมะนาว', consumptionScore: 5 })
  expect(shown).toEqual([...shown].sort((a, b) => a - b))
  expect(shown.at(-1)).toBe(100)
  expect((await stateAfter(bloc, new FetchEvent(), isLoaded)).creditBalance).toBe(11)
})

test.each<[string, ('QUEUED' | 'PARTIAL' | 'FAILED' | 'NO_TEXT' | 'NO_DISH' | 'READY')[], string]>([
  ['a partial result before the complete one', ['PARTIAL', 'QUEUED', 'READY'], 'success'],
  ['a completed job whose dishes arrive later', ['NO_TEXT', 'NO_TEXT', 'READY'], 'success'],
  ['a menu without text', ['QUEUED', 'NO_TEXT'], 'EmptyMenu'],
  ['a menu without dishes', ['NO_DISH'], 'EmptyMenu'],
  ['a failure', ['QUEUED', 'FAILED'], 'failure'],
  ['no result in time', ['QUEUED'], 'unfinished'],
])('handles %s', async (_, scanResults, processStatus) => {
  sandbox.changeState({ scanResults })
  await upload()
  expect((await findDishes()).job).toMatchObject({ processStatus })
})

test.each([
  ['for a canceled job, even if it contains dishes', { status: 'success', data: canceledJob }],
  ['if the server refuses to return the result', { status: 'error', message: 'This scan does not exist' }],
])('reports a failure %s', async (_, body) => {
  await upload()
  sandbox.addFaults({ path: resultCall, body })
  expect((await findDishes()).job).toMatchObject({ processStatus: 'failure' })
  expect(sandbox.requests(resultCall)).toHaveLength(1)
})

test('keeps waiting after some failed requests, and can resume after too many', async () => {
  await upload()
  sandbox.addFaults({ path: resultCall, status: 500, times: 4 })
  expect((await findDishes()).job).toMatchObject({ processStatus: 'success' })

  sandbox.addFaults({ path: resultCall, drop: true, times: 5 })
  expect((await findDishes()).job).toMatchObject({ processStatus: 'unfinished' })
  expect((await findDishes()).job).toMatchObject({ processStatus: 'success' })
  expect(uploads()).toBe(1)
})

test('ignores the dishes of a menu after the user has left, also while the next photo is processed', async () => {
  sandbox.changeState({ scanResults: ['QUEUED'] })
  await upload()
  const release = sandbox.hold(resultCall)
  bloc.add(new GetScanResultEvent())
  await untilIdle()
  bloc.add(new SetProcessInitial())
  release()
  await untilIdle()
  expect(sandbox.requests(resultCall)).toHaveLength(1)
  expect(bloc.state.job).toMatchObject({ processStatus: 'initial' })

  sandbox.changeState({ scanResults: ['READY'] })
  const { job } = await upload()
  await findDishes()
  expect(sandbox.requests(resultCall).slice(1)).toMatchObject([{ body: { jobId: jobIdOf(job) } }])
})

test.each([
  ['th', 'th'],
  ['en', 'en'],
  ['zh-HK', 'en'],
] as const)('if the app language is %s, translates menus to %s', async (locale, selectedLanguage) => {
  await sharedPrefs.update({ locale })
  expect(await stateAfter(bloc, new FetchEvent(), isLoaded)).toMatchObject({ selectedLanguage })
})

test('finds the dishes of a job by its ID, without another upload', async () => {
  const { job, croppedImage } = await upload()
  const id = jobIdOf(job)
  if (croppedImage) bloc.add(new SetImageEvent({ croppedImage }))
  expect(bloc.state.job).toEqual({ uploadStatus: 'initial' })
  const found = await stateAfter(bloc, new GetScanResultEvent({ id }), isProcessed)
  expect(found.job).toMatchObject({ id, processStatus: 'success' })
  expect(uploads()).toBe(1)
})

test('sends one photo after two taps', async () => {
  bloc.add(new UploadImageEvent())
  await upload()
  await untilIdle()
  expect(uploads()).toBe(1)
})

test('says that a scan may be used if there is no response, and sends the photo again on request', async () => {
  sandbox.addFaults({ path: uploadCall, loseResponse: true, times: 1 }, { path: balanceCall, status: 500 })
  expect((await upload()).job).toEqual({ uploadStatus: 'unclear' })
  const release = sandbox.hold(uploadCall, { times: 1 })
  bloc.add(new UploadImageEvent())
  await until(() => uploads() === 2)
  expect((await stateAfter(bloc, new UploadCanceled(), isSent)).job).toEqual({ uploadStatus: 'unclear' })
  release()
  expect((await upload()).job).toMatchObject({ uploadStatus: 'success' })
  expect(uploads()).toBe(3)
})

test('does not repeat an upload without a response when the app waits for the dishes', async () => {
  sandbox.addFaults({ path: uploadCall, loseResponse: true, times: 1 })
  await upload()
  await findDishes()
  expect(uploads()).toBe(1)
})

test('distinguishes a busy server from other refusals', async () => {
  const refuse = (refusal: object, status = 200) =>
    sandbox.addFaults({ path: uploadCall, status, body: { status: 'error', ...refusal }, times: 1 })
  refuse({ code: 'RATE_LIMIT_EXCEEDED' })
  expect((await upload()).job).toMatchObject({ uploadStatus: 'limitExceeded' })
  refuse({ code: 'RATE_LIMIT_EXCEEDED' }, 400)
  expect((await upload()).job).toMatchObject({ uploadStatus: 'limitExceeded' })
  refuse({ code: 'OTHER' })
  expect((await upload()).job).toEqual({ uploadStatus: 'failure' })
})

describe('the same menu for another profile', () => {
  const switchTo = async (profileId: number) => {
    await userRepository.update({ profileId })
    return stateAfter(bloc, new SwitchProfileEvent(), isProcessed)
  }
  beforeEach(async () => {
    await upload()
    await findDishes()
  })

  test('gets different advice', async () => {
    expect(firstDish(await switchTo(2002))).toMatchObject({ consumptionScore: 4 })
  })

  test.each([
    ['no scans are left', 2004, 'limitReached'],
    ['there is another reason', 2001, 'failure'],
  ])('is sent, and if the server refuses it, the app checks whether %s', async (_, profileId, uploadStatus) => {
    if (profileId === 2001) sandbox.addFaults({ path: uploadCall, body: refused, times: 1 })
    expect((await switchTo(profileId)).job).toEqual({ uploadStatus })
    expect(uploads()).toBe(2)
  })
})

describe('the number of usable scans', () => {
  const reload = async () => {
    const state = await stateAfter(bloc, new FetchEvent(), isLoaded)
    return [state.status, usableScans(state)]
  }

  test('depends on the package', async () => {
    expect(usableScans(bloc.state)).toBe(12)
    sandbox.changeState({ scanPackages: { 2001: 'EXPIRED' } })
    expect(await reload()).toEqual(['success', 'expired'])
    sandbox.changeState({ scanPackages: { 2001: 'NONE' } })
    expect(await reload()).toEqual(['success', 0])
  })

  test('stays the same if the server sends no number or refuses to send the package', async () => {
    sandbox.addFaults(
      { path: packageCall, body: refused },
      { path: balanceCall, body: { status: 'success', data: {} } },
    )
    expect(await reload()).toEqual(['success', 12])
    bloc.close()
    bloc = new VelmorScanBloc()
    expect(await reload()).toEqual(['success', 0])
    sandbox.clearFaults()
    sandbox.addFaults({ path: packageCall, body: refused })
    expect(await reload()).toEqual(['success', 'unknown'])
  })
})

test('selects the recommended package, and keeps the number of scans when the packages fail to load', async () => {
  const open = () =>
    stateAfter(bloc, new GetVelmorScanPackages(), ({ packagesStatus }) => packagesStatus !== 'inProgress')
  const { packages, selectedPackage } = await open()
  expect(selectedPackage).toMatchObject({ key: 'scan-30' })

  const reopened = open()
  expect(bloc.state.selectedPackage).toBeNull()
  const [smallest] = packages
  if (smallest) bloc.add(new SelectedScanPlanEvent({ package: smallest }))
  expect((await reopened).selectedPackage).toMatchObject({ key: 'scan-10' })

  sandbox.addFaults({ path: '/api/ai/food-suggest/packages', body: { status: 'success', data: [{ id: 1 }] }, times: 1 })
  expect(await open()).toMatchObject({ packagesStatus: 'success', packages: [{ id: 1 }], selectedPackage: null })
  sandbox.addFaults({ path: '/api/ai/food-suggest/packages', status: 500, times: 1 })
  expect(await open()).toMatchObject({ packagesStatus: 'failure', status: 'success', packages: [{ id: 1 }] })
  expect(
    await stateAfter(bloc, new GetVelmorScanHistory(), ({ historyStatus }) => historyStatus !== 'inProgress'),
  ).toMatchObject({ historyStatus: 'success', history: [] })
})
