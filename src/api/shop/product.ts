import { bool, fromKey, type Infer, int, listOf, model, num, required, text, withDefault } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'
import { cartDiscountDetail } from './discount'

export const productData = model({
  id: int,
  name: text,
  /** Identifies the product in links and analytics events. */
  key: text,
  productKey: text,
  description: required(localized),
  images: model({ thumbnail: text, previewImage: listOf(text) }),
  price: num,
  originalPrice: int,
  discountedPrice: num,
  currency: text,
  isInstallmentAvailable: withDefault(bool, false),
  noAlreadySold: int,
  label: required(localized),
  accreditation: required(localized),
  flashSale: model({
    marketingText: required(localized),
    shouldShowProgressBar: withDefault(bool, false),
    /** Percentage of the stock that is already sold. */
    progressValue: num,
    ...eachIfReadable({ totalAvailable: int }),
  }),
  discountDetail: cartDiscountDetail,
  /** The `name` of a `MarketplaceCategory`. */
  productCategory: text,
  isCoinbackEligible: withDefault(bool, false),
  coinbackDetail: model({ coinbackValue: num, ...eachIfReadable({ coinbackPercentage: text }) }),
  ...eachIfReadable({ productCompany: text, productSubcategory: text }),
})
export type ProductData = Infer<typeof productData>
export type ProductFlashSaleData = NonNullable<ProductData['flashSale']>

export const marketplaceCategory = model({
  name: fromKey('category_name', text),
  imageUrl: fromKey('image_url', text),
})
export type MarketplaceCategory = Infer<typeof marketplaceCategory>
