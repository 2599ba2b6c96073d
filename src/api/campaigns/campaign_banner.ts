import { anything, bool, enumByName, type Infer, model, text, withDefault } from '../fields'
import { localized } from '../localized_text'

/** Advertisement on a tab of the dashboard. */
export const campaignBanner = model({
  /** Determines whether a tap opens a web page or a page of the app. If null, a tap does nothing. */
  campaignType: enumByName(['webview', 'deeplink']),
  bannerUrl: localized,
  bannerBgUrl: localized,
  webviewTitle: localized,
  webviewUrl: text,
  /** If true, the app shows a button below the web page. The button opens the app page `buttonGotoPage`. */
  hasButton: withDefault(bool, false),
  buttonGotoPage: text,
  buttonGotoPageArgs: anything,
  buttonLabel: localized,
})
export type CampaignBannerData = Infer<typeof campaignBanner>
