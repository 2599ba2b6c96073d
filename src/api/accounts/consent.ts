import { bool, fromKey, type Infer, int, listOf, model, text } from '../fields'
import { eachIfReadable } from '../readable_fields'

export const consentData = model({
  key: text,
  registerDescriptionEn: fromKey('register_description_en', text),
  registerDescriptionTh: fromKey('register_description_th', text),
  ...eachIfReadable({ id: int }),
})
export type ConsentData = Infer<typeof consentData>

const MAIN_CONSENT = 'privacy-consent'

export const isMainConsent = ({ key }: Pick<ConsentData, 'key'>): boolean => key === MAIN_CONSENT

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

export function answerConsents(
  offered: readonly Pick<ConsentData, 'key'>[],
  acceptedKeys: readonly string[],
): readonly ConsentAnswer[] {
  return offered.map(({ key }) => ({ key, status: key !== null && acceptedKeys.includes(key) }))
}

export const consentStatusesData = model({
  consentStatuses: listOf(model({ productName: text, productKey: text, consentStatus: bool })),
  details: text,
  reportSummaryContent: text,
})
export type ConsentStatusesData = Infer<typeof consentStatusesData>
export type ConsentStatuses = ConsentStatusesData['consentStatuses'][number]
