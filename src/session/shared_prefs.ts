import * as v from 'valibot'
import { flag, JsonStore, number, text } from './json_store'

/** The login as older versions kept it; see `moveLegacyLogin`. */
const legacyLogin = {
  memberId: number,
  username: text,
  token: text,
  fullname: text,
  kitId: number,
  kitCode: text,
  isAdmin: flag,
}

/** How older versions wrote the languages. */
const formerLocales: Readonly<Record<string, string>> = { en_US: 'en', th_TH: 'th', zh_HK: 'zh-HK' }

const preferences = v.object({
  /** Language of the app: "en", "th" or "zh-HK". */
  locale: v.pipe(
    text,
    v.transform((locale) => locale && (formerLocales[locale] ?? locale)),
  ),

  /** Where the user is served from: a country such as "TH", or "INTER"; with its currency and country codes. */
  country: text,
  currency: text,
  countryCodes: v.fallback(v.array(v.string()), []),

  isAcceptPrivacyVelmorScan: flag,
  isAcceptTutorialVelmorScan: flag,

  /** Emoji for comments, the last one used first. */
  recentEmoji: v.fallback(v.array(v.string()), []),

  /** Days that a cycle of Care supplements lasts. */
  cycle: v.fallback(v.number(), 30),
  /** The server's texts about Care. Where one is null, the screens show their own text. */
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
  /** Came with that login, and stays. */
  showUpdate: flag,
})

/** What the user chose on this phone. It outlives a log-out. */
export const sharedPrefs = new JsonStore('preferences', preferences)

export async function removeLegacyLogin(): Promise<void> {
  await sharedPrefs.update(Object.fromEntries(Object.keys(legacyLogin).map((key) => [key, null])))
}
