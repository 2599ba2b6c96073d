import * as v from 'valibot'
import { secureTextStore } from '../platform/text_store'
import { carePackages } from './care_package'
import { type Changes, flag, JsonStore, number, text } from './json_store'

const person = v.object({
  memberId: number,
  /** The e-mail address with which the member signs in. */
  username: text,
  /** Full name from the sign-in response. */
  fullname: text,
  /** Works for the operator. */
  isAdmin: flag,
  /** Taken over from the login of an older version. */
  showUpdate: flag,
  /** Id of a guest's account. */
  publicAccountId: text,

  /** The current profile: the member's own or that of somebody in the family. */
  profileId: number,
  firstName: v.fallback(v.string(), 'Guest'),
  lastName: v.fallback(v.string(), ''),
  shortName: text,
  gender: text,
  profileImage: text,
  isPremium: flag,
  canUpgradePackage: flag,
  partnerIds: v.fallback(v.array(v.number()), []),

  /** The DNA kit of the profile, and how far the laboratory is. */
  kitId: number,
  kitCode: text,
  kitStatus: text,

  careMemberId: number,
  carePackage: v.fallback(v.nullable(v.picklist(carePackages)), null),
})

const tokens = v.object({
  /** Access token of a member. */
  token: text,
  /** Access token of a guest. */
  publicAccountToken: text,
})

/** Who uses the app, and with which profile. */
export type Session = Readonly<v.InferOutput<typeof person> & v.InferOutput<typeof tokens>>

/** Keeps the session on the device, the tokens encrypted. */
class AppData {
  private readonly person = new JsonStore('app_data', person)
  private readonly tokens = new JsonStore('app_data_tokens', tokens, secureTextStore)

  async init(): Promise<void> {
    const opening = this.person.init()
    // The keychain of iOS outlives the app: tokens on their own belong to an installation that is gone.
    await Promise.all([opening, this.person.isEmpty ? this.tokens.replace() : this.tokens.init()])
  }

  get values(): Session {
    return { ...this.person.values, ...this.tokens.values }
  }

  /** Answers whether the device has taken all of it. */
  async update(changes: Changes<Session>): Promise<boolean> {
    const { ofPerson, ofTokens } = split(changes)
    const isKept = await Promise.all([this.person.update(ofPerson), this.tokens.update(ofTokens)])
    return !isKept.includes(false)
  }

  setFullname(fullname: string | null): Promise<boolean> {
    return this.update({ fullname })
  }

  /** Keeps this session and nothing of the one before. */
  async replace(session: Changes<Session>): Promise<boolean> {
    const { ofPerson, ofTokens } = split(session)
    const isKept = await Promise.all([this.person.replace(ofPerson), this.tokens.replace(ofTokens)])
    return !isKept.includes(false)
  }

  async remove(): Promise<void> {
    await Promise.all([this.person.replace(), this.tokens.replace()])
  }
}

export const appData = new AppData()

function split(changes: Changes<Session>): { ofPerson: Changes<Session>; ofTokens: Changes<Session> } {
  const { token, publicAccountToken, ...ofPerson } = changes
  return {
    ofPerson,
    ofTokens: {
      ...(token !== undefined && { token }),
      ...(publicAccountToken !== undefined && { publicAccountToken }),
    },
  }
}
