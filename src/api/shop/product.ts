import { bool, fromKey, type Infer, int, listOf, model, num, required, text, withDefault } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'
import { cartDiscountDetail } from './discount'

/** What the shop sells, in the catalogue, on its own page and in the cart. */
export const productData = model({
  /** By this the cart knows it. */
  id: int,
  name: text,
  /** By this analytics knows it. */
  key: text,
  productKey: text,
  description: required(localized),
  images: model({ thumbnail: text, previewImage: listOf(text) }),
  price: num,
  /** Before the reduction. */
  originalPrice: int,
  discountedPrice: num,
  /** Such as "THB". */
  currency: text,
  isInstallmentAvailable: withDefault(bool, false),
  noAlreadySold: int,
  label: required(localized),
  accreditation: required(localized),
  flashSale: model({
    marketingText: required(localized),
    shouldShowProgressBar: withDefault(bool, false),
    /** How many of a hundred are sold; from 100 on, none is left. */
    progressValue: num,
    ...eachIfReadable({ totalAvailable: int }),
  }),
  discountDetail: cartDiscountDetail,
  /** The name of its category. */
  productCategory: text,
  isCoinbackEligible: withDefault(bool, false),
  /** The coins that a buyer gets. */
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
