import * as v from 'valibot'
import { secureTextStore } from '../platform/text_store'
import { carePackages } from './care_package'
import { type Changes, flag, JsonStore, number, text } from './json_store'

const person = v.object({
  memberId: number,
  /** Email address with which the member signs in. */
  username: text,
  /** Name at sign-in. The current profile can have another name: see `userRepository.fullname`. */
  fullname: text,
  /** True for employees of the operator. */
  isAdmin: flag,
  /** Only older app versions set this. */
  showUpdate: flag,
  /** ID of the guest account. Null for members. */
  publicAccountId: text,

  /** This and the following fields describe the current profile. It can be another person in the member's family. */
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
    // On iOS, tokens remain after the app is deleted. If only tokens are stored, they are from an old installation.
    await Promise.all([personLoaded, this.person.isEmpty ? this.tokens.replace() : this.tokens.init()])
  }

  get values(): Session {
    return { ...this.person.values, ...this.tokens.values }
  }

  /** Resolves to false if the device could not store all changes. */
  async update(changes: Changes<Session>): Promise<boolean> {
    const { ofPerson, ofTokens } = split(changes)
    const results = await Promise.all([this.person.update(ofPerson), this.tokens.update(ofTokens)])
    return !results.includes(false)
  }

  setFullname(fullname: string | null): Promise<boolean> {
    return this.update({ fullname })
  }

  /** Like `update`, but resets all fields that `session` does not contain. */
  async replace(session: Changes<Session>): Promise<boolean> {
    const { ofPerson, ofTokens } = split(session)
    const results = await Promise.all([this.person.replace(ofPerson), this.tokens.replace(ofTokens)])
    return !results.includes(false)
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
