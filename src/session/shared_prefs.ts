import * as v from 'valibot'
import { flag, JsonStore, number, text } from './json_store'

/** Older app versions stored the login in these fields. `moveLegacyLogin` moves it to `appData`. */
const legacyLogin = {
  memberId: number,
  username: text,
  token: text,
  fullname: text,
  kitId: number,
  kitCode: text,
  isAdmin: flag,
}

const legacyLocales: Readonly<Record<string, string>> = { en_US: 'en', th_TH: 'th', zh_HK: 'zh-HK' }

const preferences = v.object({
  /** "en", "th" or "zh-HK". */
  locale: v.pipe(
    text,
    v.transform((locale) => locale && (legacyLocales[locale] ?? locale)),
  ),

  /** Key of the user's region: a country code such as "TH", or "INTER" for countries without a separate region. */
  country: text,
  currency: text,
  countryCodes: v.fallback(v.array(v.string()), []),

  isAcceptPrivacyVelmorScan: flag,
  isAcceptTutorialVelmorScan: flag,

  /** Most recently used first. */
  recentEmoji: v.fallback(v.array(v.string()), []),

  /** Number of days in a Care cycle. On screens, a cycle is called "month". */
  cycle: v.fallback(v.number(), 30),
  /** Texts from the server that explain Care. If a text is null, the screens show a text of the app instead. */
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
  /**
   * Older app versions stored this field with the login. It is not part of `legacyLogin`, so that `removeLegacyLogin`
   * keeps it.
   */
  showUpdate: flag,
})

/** Settings on this device. They remain after signing out, except the region and the consent for the menu scan. */
export const sharedPrefs = new JsonStore('preferences', preferences)

export async function removeLegacyLogin(): Promise<void> {
  await sharedPrefs.update(Object.fromEntries(Object.keys(legacyLogin).map((key) => [key, null])))
}
