import * as v from 'valibot'
import { locations } from './data/locations'
import { httpError } from './replies'
import { featureNames, kitStatuses, serverStatuses, type World } from './world'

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
  /** By kit code. */
  kits: v.optional(v.record(v.string(), v.picklist(kitStatuses))),
})
export type Change = v.InferInput<typeof change>

export function changeWorld(world: World, { features, tokens = {}, kits = {}, ...plain }: Change): void {
  Object.assign(world, plain)
  Object.assign(world.features, features)
  for (const [kitCode, status] of Object.entries(kits)) {
    existing(
      world.kits.find((kit) => kit.kitCode === kitCode),
      kitCode,
    ).status = status
  }
  for (const [email, fate] of Object.entries(tokens)) {
    const member = existing(
      world.members.find((other) => other.email === email),
      email,
    )
    for (const [token, session] of world.sessions) {
      if (session.kind !== 'member' || session.member !== member) continue
      if (fate === 'revoked') world.sessions.delete(token)
      else session.isDueForRenewal = true
    }
  }
}

function existing<T>(thing: T | undefined, name: string): T {
  if (thing) return thing
  throw httpError(400, { status: 'error', message: `There is no ${name} in the sandbox` })
}
