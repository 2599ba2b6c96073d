import { bool, type Infer, model, text, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'

export const appFeature = model({
  featureName: text,
  isEnabled: withDefault(bool, false),
  ...eachIfReadable({ platform: text }),
})
export type AppFeature = Infer<typeof appFeature>

type FeatureName = 'marketplace' | 'velmorScan' | 'coupon' | 'discountCoupon' | 'coinDisplay' | 'referral' | 'careCard'

export function isFeatureEnabled(features: readonly AppFeature[], name: FeatureName): boolean {
  return features.find((feature) => feature.featureName === name)?.isEnabled ?? false
}
