import { Hono } from 'hono'
import * as v from 'valibot'
import {
  bookConsultation,
  canConsult,
  changeConsultation,
  lastConsultationOf,
  timesOfDoctors,
} from '../care_consultations'
import { ownCareMember } from '../care_members'
import { type Area, bodyOf, memberOf, Refusal, success } from '../replies'
import { ownProfile } from './profiles'

const appointment = v.object({
  date: v.pipe(v.string(), v.isoDate()),
  time: v.string(),
  profileId: v.number(),
  note: v.nullable(v.string()),
  isFollowUp: v.nullable(v.boolean()),
})

/** Consultations with the doctors of Care. */
export const careAppointmentArea: Area = (world) =>
  new Hono()
    .get('/api/care/appointments/availability', (c) => {
      memberOf(world, c)
      return success(c, timesOfDoctors(world))
    })
    .post('/api/care/appointments/submit', async (c) => {
      const { date, time, profileId } = await bodyOf(c, appointment)
      ownProfile(world, memberOf(world, c), profileId)
      if (!canConsult(world, profileId)) {
        throw new Refusal('NO_CONSULTATION', 'A consultation comes with a Care package.')
      }
      const day = timesOfDoctors(world).find((other) => other.date === date)
      if (!day?.timeSlots.some((slot) => slot.time === time && slot.available)) {
        throw new Refusal('TIME_TAKEN', 'This time has just been taken. Please choose another one.')
      }
      bookConsultation(world, profileId, date, time)
      return success(c)
    })
    .post('/api/care/appointments/skip-consult', async (c) => {
      const wanted = v.object({ careMemberId: v.number(), kitId: v.nullable(v.number()) })
      const { careMemberId } = await bodyOf(c, wanted)
      const careMember = ownCareMember(world, memberOf(world, c), careMemberId)
      if (careMember.isConsultComplete !== false) {
        throw new Refusal('NOTHING_TO_SKIP', 'There is no consultation to skip.')
      }
      changeConsultation(world, careMember.profileId, 'SUCCESS').isArchive = true
      return success(c)
    })
    .post('/api/care/appointments/skip-follow-up', async (c) => {
      const { consultId } = await bodyOf(c, v.object({ consultId: v.number() }))
      const consultation = world.consultations.find((other) => other.consultId === consultId)
      if (consultation?.status !== 'FOLLOWUP') {
        throw new Refusal('NOTHING_TO_SKIP', 'There is no consultation to skip.')
      }
      ownProfile(world, memberOf(world, c), consultation.profileId)
      changeConsultation(world, consultation.profileId, 'SUCCESS').isArchive = true
      return success(c)
    })
    .post('/api/care/appointments/finishedConsult', async (c) => {
      const { profileId } = await bodyOf(c, v.object({ profileId: v.number() }))
      const consultation = lastConsultationOf(world, ownProfile(world, memberOf(world, c), profileId).profileId)
      if (consultation?.status !== 'SUCCESS') {
        throw new Refusal('CONSULTATION_NOT_FINISHED', 'The consultation is not over yet.')
      }
      consultation.isArchive = true
      return success(c)
    })
