import { anything, bool, enumByName, type Infer, model, text, withDefault } from '../fields'
import { localized } from '../localized_text'

/** What the operator advertises on a tab, and where a tap leads. */
export const campaignBanner = model({
  /** A page of the web or one of the app; without it, a tap leads nowhere. */
  campaignType: enumByName(['webview', 'deeplink']),
  bannerUrl: localized,
  /** The picture behind the banner. */
  bannerBgUrl: localized,
  webviewTitle: localized,
  webviewUrl: text,
  /** Below the web page stands a button that leads on to a page of the app. */
  hasButton: withDefault(bool, false),
  buttonGotoPage: text,
  buttonGotoPageArgs: anything,
  buttonLabel: localized,
})
export type CampaignBannerData = Infer<typeof campaignBanner>
