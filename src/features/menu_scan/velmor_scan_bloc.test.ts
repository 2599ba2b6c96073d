import { stateAfter, until, untilIdle, useSandbox } from '../../../sandbox/for_tests'
import { signInAs } from '../../../sandbox/visitors'
import { sharedPrefs } from '../../session/shared_prefs'
import { userRepository } from '../../session/user_repository'
import {
  canScan,
  FetchEvent,
  GetScanResultEvent,
  GetVelmorScanHistory,
  GetVelmorScanPackages,
  SelectedScanPlanEvent,
  SetImageEvent,
  SetProcessInitial,
  SwitchProfileEvent,
  UploadGivenUp,
  UploadImageEvent,
  usableScans,
  VelmorScanBloc,
  type VelmorScanState,
} from './velmor_scan_bloc'

const sandbox = useSandbox()
const uploadCall = '/api/ai/food-suggest/process'
const resultCall = '/api/ai/food-suggest/result'
const balanceCall = '/api/ai/food-suggest/credit-balance'
const uploads = () => sandbox.requests(uploadCall).length

const isLoaded = ({ status }: VelmorScanState) => status === 'success' || status === 'failure'
const isSent = ({ uploadStatus }: VelmorScanState) => uploadStatus !== 'inProgress'
const isRead = ({ processStatus }: VelmorScanState) => processStatus !== 'inProgress'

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
const read = () => stateAfter(bloc, new GetScanResultEvent(), isRead)

test('a photo becomes dishes with advice for the person, and costs one scan', async () => {
  expect(await upload()).toMatchObject({ uploadStatus: 'success' })
  const shown: number[] = []
  bloc.subscribe((_, { percent }) => shown.push(percent))
  const { processStatus, menus } = await read()
  expect(processStatus).toBe('success')
  expect(menus[0]).toMatchObject({ foodName: 'ปลากะพงนึ่งมะนาว', consumptionScore: 5 })
  expect(shown).toEqual([...shown].sort((a, b) => a - b))
  expect(shown.at(-1)).toBe(100)
  expect((await stateAfter(bloc, new FetchEvent(), isLoaded)).creditBalance).toBe(11)
})

test.each<[string, ('QUEUED' | 'PARTIAL' | 'FAILED' | 'NO_TEXT' | 'NO_DISH' | 'READY')[], object]>([
  ['some dishes before the rest', ['PARTIAL', 'QUEUED', 'READY'], { processStatus: 'success', percent: 100 }],
  ['nothing to read', ['QUEUED', 'NO_TEXT'], { processStatus: 'EmptyMenu', menus: [] }],
  ['no dish', ['NO_DISH'], { processStatus: 'EmptyMenu', menus: [] }],
  ['a failure', ['QUEUED', 'FAILED'], { processStatus: 'failure' }],
  ['no end', ['QUEUED'], { processStatus: 'unfinished' }],
])('a photo that comes to %s', async (_, scanAnswers, outcome) => {
  sandbox.state({ scanAnswers })
  await upload()
  expect(await read()).toMatchObject(outcome)
})

test('a job that was called off has no dishes, whatever it had found', async () => {
  await upload()
  const data = { status: 'CANCELLED', result: [{ foodName: 'Tom yum', isFood: true }] }
  sandbox.faults({ path: resultCall, body: { status: 'success', data } })
  expect(await read()).toMatchObject({ processStatus: 'failure', menus: [] })
})

test('some lost seconds end nothing, and a lost minute ends only the wait', async () => {
  await upload()
  sandbox.faults({ path: resultCall, status: 500, times: 4 })
  expect(await read()).toMatchObject({ processStatus: 'success' })

  sandbox.faults({ path: resultCall, drop: true, times: 5 })
  expect(await read()).toMatchObject({ processStatus: 'unfinished' })
  expect(await read()).toMatchObject({ processStatus: 'success' })
  expect(uploads()).toBe(1)
})

test('whoever leaves hears nothing of the old menu, also when the next one is under way', async () => {
  sandbox.state({ scanAnswers: ['QUEUED'] })
  await upload()
  const release = sandbox.hold(resultCall)
  bloc.add(new GetScanResultEvent())
  await untilIdle()
  bloc.add(new SetProcessInitial())
  release()
  await untilIdle()
  expect(sandbox.requests(resultCall)).toHaveLength(1)
  expect(bloc.state.processStatus).toBe('initial')

  sandbox.state({ scanAnswers: ['READY'] })
  const { id } = await upload()
  await read()
  expect(sandbox.requests(resultCall).slice(1)).toMatchObject([{ body: { jobId: id } }])
})

test.each([
  ['th', 'th'],
  ['en', 'en'],
  ['zh-HK', 'en'],
])('in an app in %s, menus are for readers of %s', async (locale, selectedLanguage) => {
  await sharedPrefs.update({ locale })
  expect(await stateAfter(bloc, new FetchEvent(), isLoaded)).toMatchObject({ selectedLanguage })
})

test('a job can be followed by its ID, without another upload', async () => {
  const { id, croppedImage } = await upload()
  if (croppedImage) bloc.add(new SetImageEvent({ croppedImage }))
  expect(bloc.state.id).toBeNull()
  expect(await stateAfter(bloc, new GetScanResultEvent({ id }), isRead)).toMatchObject({ id, processStatus: 'success' })
  expect(uploads()).toBe(1)
})

test('two taps send one photo', async () => {
  bloc.add(new UploadImageEvent())
  await upload()
  await untilIdle()
  expect(uploads()).toBe(1)
})

describe('a photo that gets no answer', () => {
  test('can be sent again when it never arrived', async () => {
    sandbox.faults({ path: uploadCall, drop: true, times: 1 })
    expect(await upload()).toMatchObject({ uploadStatus: 'notSent', creditBalance: 12 })
    expect(await upload()).toMatchObject({ uploadStatus: 'success' })
  })

  test('says so when it has cost a scan, before it costs another', async () => {
    sandbox.faults({ path: uploadCall, loseAnswer: true, times: 1 }, { path: balanceCall, drop: true, times: 1 })
    expect(await upload()).toMatchObject({ uploadStatus: 'unclear' })
    expect(await upload()).toMatchObject({ uploadStatus: 'spent', creditBalance: 11 })
    expect(uploads()).toBe(1)
    expect(await upload()).toMatchObject({ uploadStatus: 'success' })
  })

  test('is given up at once; the next try first finds out what became of it', async () => {
    const release = sandbox.hold(uploadCall)
    bloc.add(new UploadImageEvent())
    await until(() => uploads() === 1)
    bloc.add(new UploadGivenUp())
    expect(bloc.state.uploadStatus).toBe('givenUp')
    release()
    await untilIdle()
    expect(bloc.state.uploadStatus).toBe('givenUp')
    expect(await upload()).toMatchObject({ uploadStatus: 'spent', creditBalance: 11 })
    expect(uploads()).toBe(1)
  })
})

test('a refused photo says whether it is worth waiting', async () => {
  const refuse = (code: string) =>
    sandbox.faults({ path: uploadCall, body: { status: 'error', code, message: 'Not now' }, times: 1 })
  refuse('RATE_LIMIT_EXCEEDED')
  expect(await upload()).toMatchObject({ uploadStatus: 'limitExceeded' })
  refuse('OTHER')
  expect(await upload()).toMatchObject({ uploadStatus: 'failure', errorMessage: 'Not now' })
})

describe('the same menu for somebody else', () => {
  const switchTo = async (profileId: number) => {
    await userRepository.update({ profileId })
    return stateAfter(bloc, new SwitchProfileEvent(), isRead)
  }
  beforeEach(async () => {
    await upload()
    await read()
  })

  test('gives other advice, also when the connection was lost in between', async () => {
    sandbox.faults({ path: balanceCall, drop: true, times: 1 })
    expect(await switchTo(2002)).toMatchObject({ processStatus: 'unfinished', uploadStatus: 'notSent' })
    const { processStatus, menus } = await read()
    expect(processStatus).toBe('success')
    expect(menus[0]).toMatchObject({ consumptionScore: 4 })
  })

  test('is not sent when that person has no scans', async () => {
    expect(await switchTo(2004)).toMatchObject({
      processStatus: 'limitReached',
      creditBalance: 0,
      currentPackage: null,
    })
    expect(uploads()).toBe(1)
  })
})

test('a package that has expired, or is gone, allows no scan', async () => {
  expect(canScan(bloc.state)).toBe(true)
  sandbox.state({ scanPackages: { 2001: 'EXPIRED' } })
  const expired = await stateAfter(bloc, new FetchEvent(), isLoaded)
  expect([expired.creditBalance, usableScans(expired), canScan(expired)]).toEqual([5, 'expired', false])
  sandbox.state({ scanPackages: { 2001: 'NONE' } })
  const without = await stateAfter(bloc, new FetchEvent(), isLoaded)
  expect(without).toMatchObject({ status: 'success', currentPackage: null })
  expect(usableScans(without)).toBe(0)
})

test('of the packages the recommended one is chosen, if there is one; a lost list leaves the scans alone', async () => {
  const open = () =>
    stateAfter(bloc, new GetVelmorScanPackages(), ({ packagesStatus }) => packagesStatus !== 'inProgress')
  const { packages, selectedPackage } = await open()
  expect(selectedPackage).toMatchObject({ key: 'scan-30' })

  const isOpen = open()
  expect(bloc.state.selectedPackage).toBeNull()
  const [smallest] = packages
  if (smallest) bloc.add(new SelectedScanPlanEvent({ package: smallest }))
  expect((await isOpen).selectedPackage).toMatchObject({ key: 'scan-10' })

  sandbox.faults({ path: '/api/ai/food-suggest/packages', body: { status: 'success', data: [{ id: 1 }] }, times: 1 })
  expect(await open()).toMatchObject({ packagesStatus: 'success', packages: [{ id: 1 }], selectedPackage: null })
  sandbox.faults({ path: '/api/ai/food-suggest/packages', status: 500, times: 1 })
  expect(await open()).toMatchObject({ packagesStatus: 'failure', status: 'success', packages: [{ id: 1 }] })
  expect(
    await stateAfter(bloc, new GetVelmorScanHistory(), ({ historyStatus }) => historyStatus !== 'inProgress'),
  ).toMatchObject({ historyStatus: 'success', history: [] })
})
