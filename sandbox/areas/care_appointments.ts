/*
 * Answers the calls that list the doctor's times, book a consultation, skip one or close a
 * finished one. All calls work on the shared consultation state in the world module, and the care
 * cards read the same state to decide what to show. Calls that name a profile, a Care member or a
 * consultation look it up through an ownership helper before they change anything. Skipping does
 * not delete a consultation: it gets the status SUCCESS and is archived. The exported changes
 * alter the same state from outside the API, by email or by time.
 */
import { Hono } from 'hono'
import * as v from 'valibot'
import { consultationStatuses } from '../data/care_members'
import { bodyOf, RefusedCall, success } from '../replies'
import { memberOf, memberWith } from '../world/accounts'
import {
  bookConsultation,
  canConsult,
  consultations,
  doctorAvailability,
  lastConsultationOf,
  setConsultationStatus,
} from '../world/care_consultations'
import { ownCareMember } from '../world/care_members'
import { change, changeEach, requireExisting } from '../world/changes'
import { mainProfileOf, ownProfile } from '../world/profiles'

const appointment = v.object({
  date: v.pipe(v.string(), v.isoDate()),
  time: v.string(),
  profileId: v.number(),
  note: v.nullable(v.string()),
  isFollowUp: v.nullable(v.boolean()),
})

/**
 * The bookedTime change books under this ID, because bookConsultation needs a profile and no
 * caller's profile is involved.
 */
const OTHER_PROFILE_ID = 0

export const calls = new Hono()
  .get('/api/care/appointments/availability', (c) => {
    memberOf(c)
    return success(c, doctorAvailability())
  })
  .post('/api/care/appointments/submit', async (c) => {
    const { date, time, profileId } = await bodyOf(c, appointment)
    ownProfile(memberOf(c), profileId)
    if (!canConsult(profileId)) {
      throw new RefusedCall('NO_CONSULTATION', 'A consultation comes with a Care package.')
    }
    const day = doctorAvailability().find((candidate) => candidate.date === date)
    // An unknown date gives no day, so it is refused in the same way as an unknown time or a time
    // that is no longer available.
    if (!day?.timeSlots.some((slot) => slot.time === time && slot.available)) throw new RefusedCall('TIME_TAKEN')
    bookConsultation(profileId, date, time)
    return success(c)
  })
  .post('/api/care/appointments/skip-consult', async (c) => {
    const skipRequest = v.object({ careMemberId: v.number(), kitId: v.nullable(v.number()) })
    const { careMemberId } = await bodyOf(c, skipRequest)
    const careMember = ownCareMember(memberOf(c), careMemberId)
    // Only an explicit false passes. A member whose consultation is complete, or who has any other
    // value here, is refused.
    if (careMember.isConsultComplete !== false) {
      throw new RefusedCall('NOTHING_TO_SKIP', 'There is no consultation to skip.')
    }
    // The archive flag matters as much as the status: with SUCCESS alone, the cards would still
    // show a finished consultation.
    setConsultationStatus(careMember.profileId, 'SUCCESS').isArchive = true
    return success(c)
  })
  .post('/api/care/appointments/skip-follow-up', async (c) => {
    const { consultId } = await bodyOf(c, v.object({ consultId: v.number() }))
    // The search covers the consultations of all profiles, so ownProfile must run before the
    // status changes.
    const consultation = consultations.all.find((candidate) => candidate.consultId === consultId)
    if (consultation?.status !== 'FOLLOWUP') {
      throw new RefusedCall('NOTHING_TO_SKIP', 'There is no consultation to skip.')
    }
    ownProfile(memberOf(c), consultation.profileId)
    setConsultationStatus(consultation.profileId, 'SUCCESS').isArchive = true
    return success(c)
  })
  .post('/api/care/appointments/finishedConsult', async (c) => {
    const { profileId } = await bodyOf(c, v.object({ profileId: v.number() }))
    const consultation = lastConsultationOf(ownProfile(memberOf(c), profileId).profileId)
    if (consultation?.status !== 'SUCCESS') {
      throw new RefusedCall('CONSULTATION_NOT_FINISHED', 'The consultation is not over yet.')
    }
    consultation.isArchive = true
    return success(c)
  })

export const changes = {
  /** Makes this time unavailable, because another customer has booked it. */
  bookedTime: change(v.object({ date: v.string(), time: v.string() }), ({ date, time }) => {
    bookConsultation(OTHER_PROFILE_ID, date, time)
  }),
  consultations: changeEach(v.picklist(consultationStatuses), (email, status) => {
    setConsultationStatus(mainProfileOf(requireExisting(memberWith(email), email)).profileId, status)
  }),
}
