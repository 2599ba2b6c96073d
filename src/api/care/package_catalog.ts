import { carePackages } from '../../session/care_package'
import { bool, enumByName, fromKey, type Infer, int, listOf, model, text, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'

export const carePackageData = model({
  name: enumByName(carePackages),
  detail: model({
    description: listOf(model({ icon: text, textEn: fromKey('text_en', text), textTh: fromKey('text_th', text) })),
    shortDescription: model({ textEn: fromKey('text_en', text), textTh: fromKey('text_th', text) }),
    isMostPopular: withDefault(bool, false),
    isRecommended: withDefault(bool, false),
    ...eachIfReadable({ color: listOf(text) }),
  }),
  cycle: listOf(
    model({
      /** Number of months per payment. */
      cycle: int,
      price: int,
      subscriptionPeriod: text,
      detail: model({
        recommendedFlag: withDefault(bool, false),
        isMostPopular: withDefault(bool, false),
        listedPrice: fromKey('listed_price', int),
        listedPricePerCycle: fromKey('listed_price_per_cycle', int),
        pricePerCycle: fromKey('price_per_cycle', int),
        ...eachIfReadable({ discountAds: text }),
      }),
    }),
  ),
  ...eachIfReadable({ id: int }),
})
export type CarePackageData = Infer<typeof carePackageData>
export type CarePackageDetail = NonNullable<CarePackageData['detail']>
export type CarePackageCycle = CarePackageData['cycle'][number]
