import * as v from 'valibot'
import { mainProfileOf } from './areas/profiles'
import { changeConsultation, consultationStatuses } from './care_consultations'
import type { CareMember } from './care_members'
import { careSituations, changeCareMember } from './care_situations'
import { locations } from './data/locations'
import { httpError } from './replies'
import { featureNames, kitStatuses, type Member, serverStatuses, type World } from './world'

/** What can be changed in the world from outside. A key that is not listed is refused. */
export const change = v.strictObject({
  serverStatus: v.optional(v.picklist(serverStatuses)),
  features: v.optional(v.partial(v.strictObject(v.entriesFromList(featureNames, v.boolean())))),
  isOnboardingEnabled: v.optional(v.boolean()),
  /** Where the caller is taken to be: "TH", "INTER" … */
  location: v.optional(v.picklist(locations.map(({ key }) => key))),
  /** Ids of the profiles whose consultation before a subscription is paid. */
  paidConsultations: v.optional(v.array(v.number())),
  /** By e-mail: "revoked" ends all sessions of the member, "renewed" has them get a new token at the next start. */
  tokens: v.optional(v.record(v.string(), v.picklist(['revoked', 'renewed']))),
  /** Somebody pays a QR code of Care just before the app asks about it for this time. */
  qrPaidAtCheck: v.optional(v.number()),
  /**
   * By e-mail, for a member with a Care subscription whose paid months are just over: the bank has refused the card,
   * a QR code is to be paid, or the member had cancelled. Or the address is missing.
   */
  care: v.optional(v.record(v.string(), v.picklist(careSituations))),
  /** By e-mail: what has come of the consultation of the member. */
  consultations: v.optional(v.record(v.string(), v.picklist(consultationStatuses))),
  /** E-mails of Care members whose next parcel has arrived. */
  deliveries: v.optional(v.array(v.string())),
  /** By kit code. */
  kits: v.optional(v.record(v.string(), v.picklist(kitStatuses))),
})
export type Change = v.InferInput<typeof change>

export function changeWorld(world: World, wanted: Change): void {
  const { features, tokens = {}, kits = {}, care = {}, consultations = {}, deliveries = [], ...plain } = wanted
  Object.assign(world, plain)
  Object.assign(world.features, features)
  for (const [kitCode, status] of Object.entries(kits)) {
    existing(
      world.kits.find((kit) => kit.kitCode === kitCode),
      kitCode,
    ).status = status
  }
  for (const [email, fate] of Object.entries(tokens)) {
    const member = memberWith(world, email)
    for (const [token, session] of world.sessions) {
      if (session.kind !== 'member' || session.member !== member) continue
      if (fate === 'revoked') world.sessions.delete(token)
      else session.isDueForRenewal = true
    }
  }
  for (const [email, situation] of Object.entries(care)) {
    changeCareMember(world, careMemberWith(world, email), situation)
  }
  for (const [email, status] of Object.entries(consultations)) {
    changeConsultation(world, mainProfileOf(world, memberWith(world, email)).profileId, status)
  }
  for (const email of deliveries) {
    const waiting = careMemberWith(world, email).cycles.find(({ trackingStatus }) => trackingStatus !== 'SUCCESS')
    existing(waiting, `parcel for ${email}`).trackingStatus = 'SUCCESS'
  }
}

function careMemberWith(world: World, email: string): CareMember {
  const { memberId } = memberWith(world, email)
  const family = world.profiles.filter((profile) => profile.memberId === memberId)
  const careMember = world.careMembers.find((other) => family.some(({ profileId }) => profileId === other.profileId))
  return existing(careMember, `subscription of ${email}`)
}

function memberWith(world: World, email: string): Member {
  return existing(
    world.members.find((member) => member.email === email),
    email,
  )
}

function existing<T>(thing: T | undefined, name: string): T {
  if (thing) return thing
  throw httpError(400, { status: 'error', message: `There is no ${name} in the sandbox` })
}
