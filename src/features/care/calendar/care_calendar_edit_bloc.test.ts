import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import {
  CareCalendarEditBloc,
  type CareCalendarEditState,
  EditStartCycle,
  SelectedDayEvent,
} from './care_calendar_edit_bloc'

const sandbox = useSandbox({ app: 'care' })
beforeEach(() => signInAs('care@velmor.example'))

const hasEnded = ({ status }: CareCalendarEditState) => /Success|Failure/.test(status)
const pageArguments = {
  availableDate: { startDate: { day: '2027-01-31' }, endDate: { day: '2027-02-14' } },
  cycleData: {
    cycleId: 6004,
    currentCycleNo: 3,
    totalCycle: 3,
    cycleStartDate: null,
    cycleEndDate: null,
    nextCycleId: null,
    previousCycleId: null,
    canViewNextCycle: null,
  },
}

test.each([
  [true, 'startCycle'],
  [false, 'editStartCycle'],
])('submits the selected day once (canStartNow: %s)', async (canStartNow, call) => {
  sandbox.addFaults({ path: `/api/care/${call}`, body: { status: 'success' } })
  const bloc = new CareCalendarEditBloc({ ...pageArguments, canStartNow })
  expect(bloc.state.selectedDay).toEqual({ day: '2027-02-14' })
  bloc.add(new SelectedDayEvent({ selectedDay: { day: '2027-01-31' } }))
  bloc.add(new EditStartCycle())
  expect(await stateAfter(bloc, new EditStartCycle(), hasEnded)).toMatchObject({ status: 'submissionSuccess' })
  expect(sandbox.requests('/api/care/').map(({ path, body }) => [path, body])).toEqual([
    [`/api/care/${call}`, { careMemberId: 4001, cycleId: 6004, startDate: '2027-01-31' }],
  ])
})

test('edits the start date if the cycle was started but the response was lost', async () => {
  const paths = { start: '/api/care/startCycle', edit: '/api/care/editStartCycle' }
  const bloc = new CareCalendarEditBloc({ ...pageArguments, canStartNow: true })
  sandbox.addFaults({ path: paths.start, drop: true, times: 1 }, { path: paths.edit, drop: true, times: 1 })
  expect(await stateAfter(bloc, new EditStartCycle(), hasEnded)).toMatchObject({ status: 'submissionFailure' })
  sandbox.addFaults(
    { path: paths.start, body: { status: 'error', message: 'This cycle has already started.' } },
    { path: paths.edit, body: { status: 'success' } },
  )
  expect(await stateAfter(bloc, new EditStartCycle(), hasEnded)).toMatchObject({ status: 'submissionSuccess' })
})

test('sends an edit again if there is no response', async () => {
  const edit = { path: '/api/care/editStartCycle' }
  sandbox.addFaults({ ...edit, body: { status: 'success' } }, { ...edit, drop: true, times: 1 })
  const bloc = new CareCalendarEditBloc(pageArguments)
  expect(await stateAfter(bloc, new EditStartCycle(), hasEnded)).toMatchObject({ status: 'submissionSuccess' })
})

test('keeps the selected day if the server rejects it, and reports the reason', async () => {
  const bloc = new CareCalendarEditBloc(pageArguments)
  expect(await stateAfter(bloc, new EditStartCycle(), hasEnded)).toMatchObject({
    status: 'submissionFailure',
    errorMessage: 'Your supplements have not reached you yet.',
    selectedDay: { day: '2027-02-14' },
  })
})
