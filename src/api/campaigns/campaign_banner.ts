import { anything, bool, enumByName, type Infer, model, text, withDefault } from '../fields'
import { localized } from '../localized_text'

/** Advertisement on the dashboard. */
export const campaignBanner = model({
  /** Determines whether a tap opens a web page or a page of the app. */
  campaignType: enumByName(['webview', 'deeplink']),
  bannerUrl: localized,
  bannerBgUrl: localized,
  webviewTitle: localized,
  webviewUrl: text,
  /** Shows a button below the web page. The button opens `buttonGotoPage`. */
  hasButton: withDefault(bool, false),
  buttonGotoPage: text,
  buttonGotoPageArgs: anything,
  buttonLabel: localized,
})
export type CampaignBannerData = Infer<typeof campaignBanner>
