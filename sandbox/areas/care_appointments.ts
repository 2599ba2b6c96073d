import { Hono } from 'hono'
import * as v from 'valibot'
import { consultationStatuses } from '../data/care_members'
import { bodyOf, RefusedCall, success } from '../replies'
import { memberOf, memberWith } from '../world/accounts'
import {
  bookConsultation,
  canConsult,
  changeConsultation,
  consultations,
  lastConsultationOf,
  timesOfDoctors,
} from '../world/care_consultations'
import { ownCareMember } from '../world/care_members'
import { change, changeEach, existing } from '../world/changes'
import { mainProfileOf, ownProfile } from '../world/profiles'

const appointment = v.object({
  date: v.pipe(v.string(), v.isoDate()),
  time: v.string(),
  profileId: v.number(),
  note: v.nullable(v.string()),
  isFollowUp: v.nullable(v.boolean()),
})

/** A profile that nobody here has. */
const SOMEBODY_ELSE = 0

/** Consultations with the doctors of Care. */
export const calls = new Hono()
  .get('/api/care/appointments/availability', (c) => {
    memberOf(c)
    return success(c, timesOfDoctors())
  })
  .post('/api/care/appointments/submit', async (c) => {
    const { date, time, profileId } = await bodyOf(c, appointment)
    ownProfile(memberOf(c), profileId)
    if (!canConsult(profileId)) {
      throw new RefusedCall('NO_CONSULTATION', 'A consultation comes with a Care package.')
    }
    const day = timesOfDoctors().find((other) => other.date === date)
    if (!day?.timeSlots.some((slot) => slot.time === time && slot.available)) throw new RefusedCall('TIME_TAKEN')
    bookConsultation(profileId, date, time)
    return success(c)
  })
  .post('/api/care/appointments/skip-consult', async (c) => {
    const wanted = v.object({ careMemberId: v.number(), kitId: v.nullable(v.number()) })
    const { careMemberId } = await bodyOf(c, wanted)
    const careMember = ownCareMember(memberOf(c), careMemberId)
    if (careMember.isConsultComplete !== false) {
      throw new RefusedCall('NOTHING_TO_SKIP', 'There is no consultation to skip.')
    }
    changeConsultation(careMember.profileId, 'SUCCESS').isArchive = true
    return success(c)
  })
  .post('/api/care/appointments/skip-follow-up', async (c) => {
    const { consultId } = await bodyOf(c, v.object({ consultId: v.number() }))
    const consultation = consultations.all.find((other) => other.consultId === consultId)
    if (consultation?.status !== 'FOLLOWUP') {
      throw new RefusedCall('NOTHING_TO_SKIP', 'There is no consultation to skip.')
    }
    ownProfile(memberOf(c), consultation.profileId)
    changeConsultation(consultation.profileId, 'SUCCESS').isArchive = true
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
  /** Somebody else takes this time of the doctors. */
  takenTime: change(v.object({ date: v.string(), time: v.string() }), ({ date, time }) => {
    bookConsultation(SOMEBODY_ELSE, date, time)
  }),
  /** By e-mail: what has come of the consultation of the member. */
  consultations: changeEach(v.picklist(consultationStatuses), (email, status) => {
    changeConsultation(mainProfileOf(existing(memberWith(email), email)).profileId, status)
  }),
}
