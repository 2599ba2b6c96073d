import { CareConsultationRepository } from '../../../api/care/consultation_repository'
import type { CareSubscriptionData } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import {
  accepted,
  asRefusal,
  initialLoadState,
  type LoadState,
  load,
  Refusal,
  reasonOf,
  withStatusField,
} from '../../../api/load_and_send'
import { sendOrCheck } from '../../../api/lost_response'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { getDateWithoutTime } from '../../../core/date_format'
import { dayText, inThaiTime, type PlainDay, readDate } from '../../../core/server_date'
import { userRepository } from '../../../session/user_repository'
import { attempt, logError } from '../../../telemetry/error_log'

export class BookingPageLoaded extends EventOf<CareAppointmentBloc> {}
export class BookingDaySelected extends EventOf<CareAppointmentBloc, { day: PlainDay }> {}
export class BookingTimeSelected extends EventOf<CareAppointmentBloc, { time: string }> {}
export class OnNoteChangedEvent extends EventOf<CareAppointmentBloc, { note: string }> {}
export class CareAppointmentSubmitted extends EventOf<CareAppointmentBloc, { isFollowUp: boolean }> {}
export class SkipConsultSubmittedEvent extends EventOf<CareAppointmentBloc> {}

export interface ConsultationDay {
  readonly day: PlainDay
  readonly times: readonly string[]
}

export type CareAppointmentState = LoadState & {
  readonly days: readonly ConsultationDay[] | null
  readonly selectedDay: PlainDay | null
  readonly selectedTime: string | null
  readonly note: string
  readonly submissionStatus: ApiStatus
  /** `notConfirmedYet`: the app does not know whether the booking has succeeded. */
  readonly problem: 'bookingFailed' | 'timeTaken' | 'notConfirmedYet' | null
  readonly skipConsultStatus: ApiStatus
}

/** Books, reschedules or skips a consultation with a doctor. */
export class CareAppointmentBloc extends Bloc<CareAppointmentState> {
  private readonly profileId = userRepository.profileId ?? 0
  private readonly careMemberId = userRepository.careMemberId

  constructor(
    private readonly consultations = new CareConsultationRepository(),
    private readonly subscriptions = new CareSubscriptionRepository(),
  ) {
    super({
      ...initialLoadState,
      days: null,
      selectedDay: null,
      selectedTime: null,
      note: '',
      submissionStatus: 'initial',
      problem: null,
      skipConsultStatus: 'initial',
    })
    this.on(BookingPageLoaded, (_, emit) => load(emit, () => this.loadTimes()), 'restartable')
    this.on(BookingDaySelected, this.onDaySelected)
    this.on(BookingTimeSelected, ({ time }, emit) => emit({ selectedTime: time }))
    this.on(OnNoteChangedEvent, ({ note }, emit) => emit({ note }))
    this.on(CareAppointmentSubmitted, this.onSubmitted, 'droppable')
    this.on(SkipConsultSubmittedEvent, this.onSkipped, 'droppable')
  }

  /** Loads the free times. Keeps the selected time if it is still free. */
  private async loadTimes(): Promise<Partial<CareAppointmentState>> {
    const days = accepted(await this.consultations.getAppointment()).flatMap(({ date, timeSlots }) => {
      const times = timeSlots.flatMap(({ time, available }) => (time && available ? time : []))
      return date ? { day: getDateWithoutTime(date), times } : []
    })
    const { selectedDay, selectedTime } = this.state
    const free = days.filter(({ times }) => times.length > 0)
    const { day = null, times = [] } = free.find(({ day }) => day.day === selectedDay?.day) ?? free[0] ?? {}
    const isStillFree = day?.day === selectedDay?.day && times.some((time) => time === selectedTime)
    return { days, selectedDay: day, selectedTime: isStillFree ? selectedTime : null }
  }

  private onDaySelected({ day }: BookingDaySelected, emit: Emit<CareAppointmentState>) {
    const { selectedDay, selectedTime } = this.state
    emit({ selectedDay: day, selectedTime: day.day === selectedDay?.day ? selectedTime : null })
  }

  private async onSubmitted({ isFollowUp }: CareAppointmentSubmitted, emit: Emit<CareAppointmentState>) {
    const { selectedDay, selectedTime: time, note, problem } = this.state
    if (!selectedDay || !time) return
    const date = selectedDay.day
    emit({ submissionStatus: 'inProgress', problem: null })
    try {
      const isBookedAlready = problem === 'notConfirmedYet' && (await this.isBooked(date, time))
      if (!isBookedAlready) {
        const appointment = { date, time, profileId: this.profileId, note, isFollowUp }
        accepted(await this.consultations.submitAppointment(appointment))
      }
      emit({ submissionStatus: 'success' })
    } catch (error) {
      void logError(error)
      // The server may have saved the booking although the response was lost.
      const isBooked = await this.isBooked(date, time)
      emit(isBooked ? { submissionStatus: 'success' } : await this.afterFailure(error, isBooked))
    }
  }

  private async afterFailure(error: unknown, isBooked: false | undefined): Promise<Partial<CareAppointmentState>> {
    const failure = { submissionStatus: 'failure', errorMessage: reasonOf(error) } as const
    if (!(asRefusal(error) instanceof Refusal)) {
      return { ...failure, problem: isBooked === false ? 'bookingFailed' : 'notConfirmedYet' }
    }
    // The selected time may no longer be free. So reload the free times.
    const reloaded = await attempt(() => this.loadTimes())
    if (!reloaded) return { ...failure, problem: 'bookingFailed', status: 'failure', days: null }
    return { ...reloaded, ...failure, problem: reloaded.selectedTime ? 'bookingFailed' : 'timeTaken' }
  }

  private async isBooked(date: string, time: string): Promise<boolean | undefined> {
    const subscription = await attempt(() => this.loadSubscription())
    if (!subscription) return undefined
    const { status, scheduleDate } = subscription.consultStatus ?? {}
    if (!scheduleDate || (status !== 'PENDING' && status !== 'APPROVED')) return false
    const start = inThaiTime(scheduleDate)
    const { hour, minute } = readDate(start)
    const [bookedHour, bookedMinute] = time.match(/\d+/g) ?? []
    return dayText(start) === date && Number(bookedHour) === hour && Number(bookedMinute ?? 0) === minute
  }

  private onSkipped(_: SkipConsultSubmittedEvent, emit: Emit<CareAppointmentState>) {
    return load(withStatusField('skipConsultStatus', emit), async () => {
      const { careMemberId } = this
      if (careMemberId === null) throw new Error('There is no consultation to skip')
      await sendOrCheck(
        () => this.consultations.skipConsult(careMemberId, userRepository.kitId),
        async () => (await this.loadSubscription())?.careMember?.isConsultComplete === true,
      )
    })
  }

  private async loadSubscription(): Promise<CareSubscriptionData | null> {
    if (this.careMemberId === null) throw new Error('There is no subscription')
    return accepted(await this.subscriptions.getSubscription(this.careMemberId))
  }
}
