import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { vitaminData } from '../../../api/care/supplement_plan'
import { readBody } from '../../../api/reply'
import {
  CareCalendarScheduleBloc,
  type CareCalendarScheduleState,
  CycleLoaded,
  NextCycle,
  PreviousCycle,
  UpdateCycleStartDate,
} from './care_calendar_schedule_bloc'

const sandbox = useSandbox({ app: 'care' })

let bloc: CareCalendarScheduleBloc
beforeEach(async () => {
  await signInAs('care@velmor.example')
  bloc = new CareCalendarScheduleBloc()
})
afterEach(() => {
  bloc.close()
  jest.restoreAllMocks()
})

/** During this cycle, on November 1, daylight saving time ends in New York. */
const cycle = {
  cycleData: { cycleId: 7, currentCycleNo: 2, totalCycle: 3, cycleStartDate: '2026-10-20', cycleEndDate: '2026-11-18' },
  plan: { '2026-10-20': { day: 1, morning: ['Zinc'], evening: [] } },
}
const serve = (data: object) =>
  sandbox.addFaults({ path: '/api/care/card/vitaminPlan/', body: { status: 'success', data } })

const hasEnded = ({ status }: CareCalendarScheduleState) => status === 'success' || status === 'failure'
const isLoaded = { status: 'success', errorMessage: '' }

function travelTo(timeZone: string, moment: string): void {
  const inZone = new Intl.DateTimeFormat('en-CA', { timeZone, dateStyle: 'short' })
  const datePart = (index: number) =>
    function (this: Date) {
      return Number(inZone.format(this).split('-')[index])
    }
  jest.spyOn(Date, 'now').mockReturnValue(Date.parse(moment))
  jest.spyOn(Date.prototype, 'getFullYear').mockImplementation(datePart(0))
  jest.spyOn(Date.prototype, 'getMonth').mockImplementation(function (this: Date) {
    return datePart(1).call(this) - 1
  })
  jest.spyOn(Date.prototype, 'getDate').mockImplementation(datePart(2))
}

/** Returns the moment of 6:30 a.m. on `day` in several time zones. */
const earlyOn = (day: string) => [
  ['Asia/Bangkok', `${day}T06:30+07:00`],
  ['Asia/Hong_Kong', `${day}T06:30+08:00`],
  ['America/New_York', `${day}T06:30-05:00`],
]

describe.each([
  ['2026-11-18', 'the last day of the cycle', '2026-11-18'],
  ['2026-11-19', 'the day after the cycle', '2026-10-20'],
])('on %s, %s', (day, _, expectedDay) => {
  test.each(earlyOn(day))('selects the correct day in %s', async (zone, moment) => {
    travelTo(zone ?? '', moment ?? '')
    serve(cycle)
    const selectedDayFor = async (number?: number) =>
      (await stateAfter(bloc, new CycleLoaded({ cycleId: 7, day: number }), hasEnded)).selectedDay.day
    expect(await selectedDayFor()).toBe(expectedDay)
    expect(await selectedDayFor(-1)).toBe(expectedDay)
    expect(await selectedDayFor(31)).toBe(expectedDay)
    expect(await selectedDayFor(1)).toBe('2026-10-20')
    expect(await selectedDayFor(13)).toBe('2026-11-01')
    expect(await selectedDayFor(14)).toBe('2026-11-02')
    expect(await stateAfter(bloc, new UpdateCycleStartDate(), hasEnded)).toMatchObject({
      selectedDay: { day: expectedDay },
    })
  })
})

test('shows the plan of a card, and loads the previous and next cycles', async () => {
  const plan = readBody(vitaminData)({ ...cycle, cycleData: { ...cycle.cycleData, cycleId: 6003 } })
  bloc.add(new CycleLoaded({ vitaminData: plan }))
  expect(bloc.state).toMatchObject({ ...isLoaded, vitaminData: plan })
  expect(sandbox.requests('/api/care/card/vitaminPlan')).toEqual([])

  const numberOf = ({ vitaminData: shown }: CareCalendarScheduleState) => shown?.cycleData?.currentCycleNo
  expect(numberOf(await stateAfter(bloc, new PreviousCycle({ cycleId: 6002 }), hasEnded))).toBe(1)
  expect(numberOf(await stateAfter(bloc, new NextCycle({ cycleId: 6004 }), hasEnded))).toBe(3)
  expect(numberOf(await stateAfter(bloc, new UpdateCycleStartDate(), hasEnded))).toBe(3)
})

test.each([
  ['the connection is lost', () => sandbox.addFaults({ path: '/api/care/card/vitaminPlan', drop: true, times: 1 })],
  [
    'the server has no plan',
    () => sandbox.addFaults({ path: '/api/care/card/vitaminPlan', body: { status: 'success' }, times: 1 }),
  ],
])('keeps the current cycle and can reload it if %s', async (_, prepare) => {
  await stateAfter(bloc, new CycleLoaded({ cycleId: 6003 }), hasEnded)
  const { vitaminData: currentCycle } = bloc.state
  prepare()
  const failed = await stateAfter(bloc, new NextCycle({ cycleId: 6004 }), hasEnded)
  expect(failed).toMatchObject({ status: 'failure', vitaminData: currentCycle })
  expect(await stateAfter(bloc, new UpdateCycleStartDate(), hasEnded)).toMatchObject({
    ...isLoaded,
    vitaminData: currentCycle,
  })
})
