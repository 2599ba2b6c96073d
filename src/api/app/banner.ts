import { bool, enumByName, type Infer, int, model } from '../fields'
import { localized } from '../localized_text'

/** What the dashboard shows over its tabs. */
export const bannerData = model({
  id: int,
  content: model({
    type: enumByName(['modal', 'popup', 'banner']),
    title: localized,
    description: localized,
  }),
  isDismissed: bool,
})
export type BannerData = Infer<typeof bannerData>
export type BannerContent = NonNullable<BannerData['content']>
