import * as v from 'valibot'
import { secureTextStore } from '../platform/text_store'
import { carePackages } from './care_package'
import { type Changes, flag, JsonStore, number, text } from './json_store'

const person = v.object({
  memberId: number,
  /** The member's email address. */
  username: text,
  /** Name of the signed-in member, not of the selected profile. */
  fullname: text,
  /** True for employees of the company. */
  isAdmin: flag,
  /** Only older app versions used this. */
  showUpdate: flag,
  /** ID of the guest account. Null for members. */
  publicAccountId: text,

  // The fields below describe the selected profile, for example the member's child.
  profileId: number,
  firstName: v.fallback(v.string(), 'Guest'),
  lastName: v.fallback(v.string(), ''),
  shortName: text,
  gender: text,
  profileImage: text,
  isPremium: flag,
  canUpgradePackage: flag,
  partnerIds: v.fallback(v.array(v.number()), []),

  kitId: number,
  kitCode: text,
  kitStatus: text,

  careMemberId: number,
  carePackage: v.fallback(v.nullable(v.picklist(carePackages)), null),
})

const tokens = v.object({
  token: text,
  /** Access token of guests. Members have `token` instead. */
  publicAccountToken: text,
})

/** The current member or guest, and the selected profile. */
export type Session = Readonly<v.InferOutput<typeof person> & v.InferOutput<typeof tokens>>

class AppData {
  private readonly person = new JsonStore('app_data', person)
  private readonly tokens = new JsonStore('app_data_tokens', tokens, secureTextStore)

  async init(): Promise<void> {
    const personLoaded = this.person.init()
    // iOS keeps the tokens when the user deletes the app. After a new installation, delete the old tokens.
    await Promise.all([personLoaded, this.person.isEmpty ? this.tokens.replace() : this.tokens.init()])
  }

  get values(): Session {
    return { ...this.person.values, ...this.tokens.values }
  }

  async update(changes: Changes<Session>): Promise<boolean> {
    const { personChanges, tokenChanges } = split(changes)
    const results = await Promise.all([this.person.update(personChanges), this.tokens.update(tokenChanges)])
    return !results.includes(false)
  }

  setFullname(fullname: string | null): Promise<boolean> {
    return this.update({ fullname })
  }

  async replace(session: Changes<Session>): Promise<boolean> {
    const { personChanges, tokenChanges } = split(session)
    const results = await Promise.all([this.person.replace(personChanges), this.tokens.replace(tokenChanges)])
    return !results.includes(false)
  }

  async remove(): Promise<void> {
    await Promise.all([this.person.replace(), this.tokens.replace()])
  }
}

export const appData = new AppData()

function split(changes: Changes<Session>): { personChanges: Changes<Session>; tokenChanges: Changes<Session> } {
  const { token, publicAccountToken, ...personChanges } = changes
  return {
    personChanges,
    tokenChanges: {
      ...(token !== undefined && { token }),
      ...(publicAccountToken !== undefined && { publicAccountToken }),
    },
  }
}
