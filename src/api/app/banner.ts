import { bool, enumByName, type Infer, int, model, text, thaiDate } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

/** The app only shows messages of the type "banner". */
export const bannerData = model({
  id: int,
  content: model({
    type: enumByName(['modal', 'popup', 'banner']),
    title: localized,
    description: localized,
    ...eachIfReadable({ imageUrl: text }),
  }),
  isDismissed: bool,
  ...eachIfReadable({ lastViewedAt: thaiDate }),
})
export type BannerData = Infer<typeof bannerData>
export type BannerContent = NonNullable<BannerData['content']>
