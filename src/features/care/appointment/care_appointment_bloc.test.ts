import { missing, stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import {
  BookingDaySelected,
  BookingPageLoaded,
  BookingTimeSelected,
  CareAppointmentBloc,
  type CareAppointmentState,
  CareAppointmentSubmitted,
  OnNoteChangedEvent,
  SkipConsultSubmittedEvent,
} from './care_appointment_bloc'

const sandbox = useSandbox({ app: 'care' })
const siriporn = 'care@velmor.example'
const submitCall = '/api/care/appointments/submit'
const availabilityCall = '/api/care/appointments/availability'
const subscriptionCall = '/api/care/subscriptions/'

const isLoaded = ({ status }: CareAppointmentState) => status === 'success' || status === 'failure'
const isSettled = ({ submissionStatus }: CareAppointmentState) => /success|failure/.test(submissionStatus)
const isSkipped = ({ skipConsultStatus }: CareAppointmentState) => /success|failure/.test(skipConsultStatus)

async function open(email = siriporn) {
  sandbox.changeState({ consultations: { [siriporn]: 'INITIAL' } })
  await signInAs(email)
  const bloc = new CareAppointmentBloc()
  const load = () => stateAfter(bloc, new BookingPageLoaded(), isLoaded)
  const { selectedDay, days } = await load()
  const [time = '', nextTime = ''] = days?.find(({ day }) => day.day === selectedDay?.day)?.times ?? []
  bloc.add(new BookingTimeSelected({ time }))
  const book = () => stateAfter(bloc, new CareAppointmentSubmitted({ isFollowUp: true }), isSettled)
  const skip = () => stateAfter(bloc, new SkipConsultSubmittedEvent(), isSkipped)
  return { bloc, load, book, skip, date: selectedDay?.day ?? '', time, nextTime }
}

test('clears the time when another day is selected, and books with a note', async () => {
  const { bloc, book, date, time } = await open()
  const [first, second] = (bloc.state.days ?? []).map(({ day }) => day)
  if (!first || !second) throw new Error('Expected two days')
  bloc.add(new BookingDaySelected({ day: first }))
  expect(bloc.state.selectedTime).toBe(time)
  bloc.add(new BookingDaySelected({ day: second }))
  expect(bloc.state.selectedTime).toBeNull()
  bloc.add(new CareAppointmentSubmitted({ isFollowUp: true }))
  await new Promise(setImmediate)
  expect(bloc.state.submissionStatus).toBe('initial')

  bloc.add(new BookingDaySelected({ day: first }))
  bloc.add(new BookingTimeSelected({ time }))
  bloc.add(new OnNoteChangedEvent({ note: 'I sleep better now' }))
  expect(await book()).toMatchObject({ submissionStatus: 'success' })
  const [request] = sandbox.requests(submitCall)
  expect(request?.body).toEqual({ date, time, profileId: 2007, note: 'I sleep better now', isFollowUp: true })
})

test('lets the member select another time if the selected one is already taken', async () => {
  const { bloc, book, date, time, nextTime } = await open()
  sandbox.changeState({ bookedTime: { date, time } })
  bloc.add(new OnNoteChangedEvent({ note: 'Hello' }))
  const refused = await book()
  expect(refused).toMatchObject({ problem: 'timeTaken', selectedDay: { day: date }, selectedTime: null, note: 'Hello' })
  expect(refused.days?.[0]?.times).not.toContain(time)
  bloc.add(new BookingTimeSelected({ time: nextTime }))
  expect(await book()).toMatchObject({ submissionStatus: 'success' })
})

test('removes all times if they cannot be reloaded after a refused booking', async () => {
  const { bloc, load, book, date, time } = await open()
  sandbox.changeState({ bookedTime: { date, time } })
  sandbox.addFaults({ path: availabilityCall, drop: true, times: 9 })
  expect(await book()).toMatchObject({ submissionStatus: 'failure', status: 'failure', days: null })
  sandbox.addFaults({ path: availabilityCall })
  expect(await load()).toMatchObject({ status: 'success', selectedTime: null })
  expect(bloc.state.days?.[0]?.times).not.toContain(time)
})

test('books only once if the response is lost', async () => {
  const first = await open()
  sandbox.addFaults({ path: submitCall, loseResponse: true, times: 1 })
  expect(await first.book()).toMatchObject({ submissionStatus: 'success' })

  const second = await open()
  sandbox.addFaults({ path: submitCall, loseResponse: true, times: 1 }, { path: subscriptionCall, drop: true })
  const before = sandbox.requests(submitCall).length
  expect(await second.book()).toMatchObject({ submissionStatus: 'failure', problem: 'notConfirmedYet' })
  sandbox.addFaults({ path: subscriptionCall })
  expect(await second.book()).toMatchObject({ submissionStatus: 'success' })
  expect(sandbox.requests(submitCall)).toHaveLength(before + 1)
})

test('finds a booking by its date, because its start time is a text for people', async () => {
  const { book, date, time } = await open()
  const consultStatus = { status: 'PENDING', startAt: `${time} น.`, scheduleDate: `${date}T${time}:00+07:00` }
  sandbox.addFaults(
    { path: submitCall, loseResponse: true },
    { path: subscriptionCall, body: { status: 'success', data: { consultStatus } } },
  )
  expect(await book()).toMatchObject({ submissionStatus: 'success' })
})

test('can retry a booking that did not reach the server', async () => {
  const { bloc, book, time } = await open()
  sandbox.addFaults({ path: submitCall, drop: true })
  const failed = { submissionStatus: 'failure', problem: 'bookingFailed', selectedTime: time }
  expect(await book()).toMatchObject(failed)
  sandbox.addFaults({ path: submitCall })
  expect(await book()).toMatchObject({ submissionStatus: 'success' })

  const nextDay = bloc.state.days?.[1]?.day ?? missing('second day')
  bloc.add(new BookingDaySelected({ day: nextDay }))
  bloc.add(new BookingTimeSelected({ time }))
  sandbox.addFaults({ path: submitCall, drop: true })
  expect(await book()).toMatchObject(failed)
})

test('skips the consultation even if the response is lost, and fails for users without Care', async () => {
  const { skip } = await open()
  sandbox.addFaults({ path: '/api/care/appointments/skip-consult', drop: true })
  expect(await skip()).toMatchObject({ skipConsultStatus: 'failure' })
  sandbox.addFaults({ path: '/api/care/appointments/skip-consult', loseResponse: true, times: 1 })
  expect(await skip()).toMatchObject({ skipConsultStatus: 'success' })
  expect(await (await open('nokit@velmor.example')).skip()).toMatchObject({ skipConsultStatus: 'failure' })
})
