import { type CareConsultation, careConsultations, doctor } from '../data/care_members'
import { careMemberOfProfile, paidBillOf } from './care_members'
import { newId, partOfWorld } from './parts'

/** With the doctors of Care. */
export const consultations = partOfWorld(() => ({
  all: careConsultations(),
  /** Ids of the profiles whose consultation before a subscription is paid. */
  paidFor: [] as readonly number[],
}))

const MINUTES = 60 * 1000
const DAY = 24 * 60 * MINUTES
const DAYS_AHEAD = 30
const times = ['09:00', '09:30', '10:00', '10:30', '11:00', '13:00', '13:30', '14:00', '14:30', '15:00', '15:30']

/** From tomorrow on, when the doctors of Care have time; on Sundays they have none. */
export function timesOfDoctors() {
  const isBooked = (date: string, time: string) =>
    consultations.all.some(
      (other) => other.date === date && other.startAt === time && ['PENDING', 'APPROVED'].includes(other.status),
    )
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

/** A consultation comes with a subscription, or is paid on its own. */
export function canConsult(profileId: number): boolean {
  const careMember = careMemberOfProfile(profileId)
  return consultations.paidFor.includes(profileId) || (careMember !== undefined && paidBillOf(careMember) !== undefined)
}

export function lastConsultationOf(profileId: number): CareConsultation | undefined {
  return consultations.all.findLast((consultation) => consultation.profileId === profileId)
}

/** Books a consultation, or moves the one that is still to come. */
export function bookConsultation(profileId: number, date: string, time: string): void {
  const start = new Date(`${date}T${time}:00+07:00`)
  const end = new Date(start.getTime() + 30 * MINUTES)
  Object.assign(openConsultation(profileId), {
    status: 'PENDING',
    date,
    startAt: time,
    endAt: end.toLocaleTimeString('sv', { timeZone: 'Asia/Bangkok', timeStyle: 'short' }),
    scheduleDate: start.toISOString(),
    meetingLink: null,
  })
}

/** What comes of the consultation. After "SUCCESS" the supplements can be made. */
export function changeConsultation(profileId: number, status: CareConsultation['status']): CareConsultation {
  const consultation = openConsultation(profileId)
  const [day] = timesOfDoctors()
  if (day && !consultation.date && ['PENDING', 'APPROVED', 'DECLINED'].includes(status)) {
    bookConsultation(profileId, day.date, '13:00')
  }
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

/** The one that is still to come, or another one. */
export function openConsultation(profileId: number): CareConsultation {
  const last = lastConsultationOf(profileId)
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
