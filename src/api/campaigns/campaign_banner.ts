import { anything, bool, enumByName, type Infer, model, text, withDefault } from '../fields'
import { localized } from '../localized_text'

/** Advertisement on a tab of the dashboard. */
export const campaignBanner = model({
  /** Whether a tap opens a web page or a page of the app. If null, the banner can't be tapped. */
  campaignType: enumByName(['webview', 'deeplink']),
  bannerUrl: localized,
  /** Background image. */
  bannerBgUrl: localized,
  webviewTitle: localized,
  webviewUrl: text,
  /** If true, there is a button below the web page that opens a page of the app. */
  hasButton: withDefault(bool, false),
  buttonGotoPage: text,
  buttonGotoPageArgs: anything,
  buttonLabel: localized,
})
export type CampaignBannerData = Infer<typeof campaignBanner>
