import * as v from 'valibot'
import { languageOf } from '../core/language'
import { flag, JsonStore, number, text } from './json_store'

/** Older app versions stored the login in these fields. */
const legacyLogin = {
  memberId: number,
  username: text,
  token: text,
  fullname: text,
  kitId: number,
  kitCode: text,
  isAdmin: flag,
}

const preferences = v.object({
  /** Older app versions stored "en_US", "th_TH" or "zh_HK". */
  locale: v.pipe(
    text,
    v.transform((locale) => (locale ? languageOf(locale) : null)),
  ),

  /** The user's region, such as "TH". Many countries share the region "INTER". */
  country: text,
  currency: text,
  countryCodes: v.fallback(v.array(v.string()), []),

  /** The member who has signed out last. */
  lastMemberId: number,
  isAcceptPrivacyVelmorScan: flag,
  isAcceptTutorialVelmorScan: flag,

  /** Most recently used first. */
  recentEmoji: v.fallback(v.array(v.string()), []),

  /** Number of days in a Care cycle. */
  cycle: v.fallback(v.number(), 30),
  /** Texts from the server that explain Care. */
  titleEN: text,
  titleTH: text,
  titleHK: text,
  descriptionEN: text,
  descriptionTH: text,
  descriptionHK: text,
  paymentDetailENFirst: text,
  paymentDetailENSecond: text,
  paymentDetailTHFirst: text,
  paymentDetailTHSecond: text,
  paymentDetailHKFirst: text,
  paymentDetailHKSecond: text,

  ...legacyLogin,
  /** Only older app versions used this. */
  showUpdate: flag,
})

/** Settings on this device. Most of them remain when the user signs out. */
export const sharedPrefs = new JsonStore('preferences', preferences)

export async function removeLegacyLogin(): Promise<void> {
  await sharedPrefs.update(Object.fromEntries(Object.keys(legacyLogin).map((key) => [key, null])))
}
