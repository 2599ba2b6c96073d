import { bool, fromKey, type Infer, int, listOf, model, text } from '../fields'
import { eachIfReadable } from '../readable_fields'

/** One of the consents that people are asked for when they sign up or register a kit. */
export const consentData = model({
  /** "privacy-consent" is the main one. */
  key: text,
  registerDescriptionEn: fromKey('register_description_en', text),
  registerDescriptionTh: fromKey('register_description_th', text),
  ...eachIfReadable({ id: int }),
})
export type ConsentData = Infer<typeof consentData>

const MAIN_CONSENT = 'privacy-consent'

export const isMainConsent = ({ key }: Pick<ConsentData, 'key'>): boolean => key === MAIN_CONSENT

/** Nobody goes on without the main consent, unless the server asks for none. */
export function isMainConsentGiven(
  offered: readonly Pick<ConsentData, 'key'>[],
  acceptedKeys: readonly string[],
): boolean {
  return acceptedKeys.includes(MAIN_CONSENT) || !offered.some(isMainConsent)
}

export interface ConsentAnswer {
  readonly key: string | null
  readonly status: boolean
}

/** Every consent that was offered, with what the person said to it. */
export function answerConsents(
  offered: readonly Pick<ConsentData, 'key'>[],
  acceptedKeys: readonly string[],
): readonly ConsentAnswer[] {
  return offered.map(({ key }) => ({ key, status: key !== null && acceptedKeys.includes(key) }))
}

/** What a member has agreed to for each product. */
export const consentStatusesData = model({
  consentStatuses: listOf(model({ productName: text, productKey: text, consentStatus: bool })),
  details: text,
  reportSummaryContent: text,
})
export type ConsentStatusesData = Infer<typeof consentStatusesData>
export type ConsentStatuses = ConsentStatusesData['consentStatuses'][number]
