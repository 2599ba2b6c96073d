/*
 * Manages doctor consultations, from free time slots through booking to completion.
 * `findOrAddConsultation` supplies the record that booking and status changes edit in place, so a
 * profile keeps working on one unfinished consultation at a time. Bookings in `consultations.all`
 * in turn block slots in `doctorAvailability`. Completing or restarting a consultation also
 * updates the profile's care subscription.
 */
import { type CareConsultation, careConsultations, doctor } from '../data/care_members'
import { careMemberOfProfile, paidBillOf } from './care_members'
import { newId, resettableState } from './resettable_state'

export const consultations = resettableState(() => ({
  all: careConsultations(),
  /** Profiles with a paid pre-consultation. */
  paidProfileIds: [] as readonly number[],
}))

const MINUTES = 60 * 1000
const DAY = 24 * 60 * MINUTES
const DAYS_AHEAD = 30
const times = ['09:00', '09:30', '10:00', '10:30', '11:00', '13:00', '13:30', '14:00', '14:30', '15:00', '15:30']

/**
 * Offers the next 30 days from tomorrow, without Sundays. The day of the month plus the slot index
 * blocks about a third of the slots in a repeatable way: on the 2nd, 09:30 has index 1, and 3 % 3
 * is 0, so it is taken. Pending and approved bookings block their slots too.
 */
export function doctorAvailability() {
  const isBooked = (date: string, time: string) =>
    consultations.all.some(
      (other) => other.date === date && other.startAt === time && ['PENDING', 'APPROVED'].includes(other.status),
    )
  // The Swedish locale formats dates as 2024-05-02, like the API.
  return Array.from({ length: DAYS_AHEAD }, (_, index) => new Date(Date.now() + (index + 1) * DAY))
    .map((day) => day.toLocaleDateString('sv', { timeZone: 'Asia/Bangkok' }))
    .filter((date) => new Date(date).getUTCDay() !== 0)
    .map((date) => ({
      date,
      timeSlots: times.map((time, index) => ({
        time,
        available: (Number(date.slice(-2)) + index) % 3 !== 0 && !isBooked(date, time),
      })),
    }))
}

/**
 * Any paid bill is enough, even if its period has ended, because `paidBillOf` does not look at
 * dates.
 */
export function canConsult(profileId: number): boolean {
  const careMember = careMemberOfProfile(profileId)
  return (
    consultations.paidProfileIds.includes(profileId) ||
    (careMember !== undefined && paidBillOf(careMember) !== undefined)
  )
}

export function lastConsultationOf(profileId: number): CareConsultation | undefined {
  return consultations.all.findLast((consultation) => consultation.profileId === profileId)
}

export function bookConsultation(profileId: number, date: string, time: string): void {
  // The fixed offset makes the result independent of the server's time zone. A booking for 09:00
  // on 2024-05-02 is stored as 02:00 UTC and ends at 09:30 Thai time.
  const start = new Date(`${date}T${time}:00+07:00`)
  const end = new Date(start.getTime() + 30 * MINUTES)
  // Rebooking overwrites the unfinished consultation, returns it to `PENDING` and drops its old
  // meeting link.
  Object.assign(findOrAddConsultation(profileId), {
    status: 'PENDING',
    date,
    startAt: time,
    endAt: end.toLocaleTimeString('sv', { timeZone: 'Asia/Bangkok', timeStyle: 'short' }),
    scheduleDate: start.toISOString(),
    meetingLink: null,
  })
}

export function setConsultationStatus(profileId: number, status: CareConsultation['status']): CareConsultation {
  const consultation = findOrAddConsultation(profileId)
  const [day] = doctorAvailability()
  // These statuses make no sense without an appointment, so an unbooked consultation gets the
  // first available day.
  if (day && !consultation.date && ['PENDING', 'APPROVED', 'DECLINED'].includes(status)) {
    bookConsultation(profileId, day.date, '13:00')
  }
  // Must follow the booking, which sets the status to `PENDING`.
  consultation.status = status
  if (status === 'APPROVED') {
    consultation.meetingLink = `https://meet.velmor.example/${consultation.consultId}`
    consultation.doctorInfo = doctor
  }
  const careMember = careMemberOfProfile(profileId)
  if (careMember && status === 'INITIAL') careMember.isConsultComplete = false
  if (careMember && status === 'SUCCESS') careMember.isConsultComplete = true
  return consultation
}

export function findOrAddConsultation(profileId: number): CareConsultation {
  const last = lastConsultationOf(profileId)
  // A completed consultation is never reopened. Any other status, including `DECLINED`, is reused.
  if (last && last.status !== 'SUCCESS') return last
  const consultation: CareConsultation = {
    consultId: newId(),
    profileId,
    status: 'INITIAL',
    date: null,
    startAt: null,
    endAt: null,
    scheduleDate: null,
    meetingLink: null,
    isArchive: false,
    doctorInfo: null,
  }
  consultations.all.push(consultation)
  return consultation
}
