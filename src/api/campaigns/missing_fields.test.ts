import { missingFields } from '../missing_fields'
import { campaignBanner } from './campaign_banner'

const texts = { EN: 'a', TH: 'b', zh_HK: 'c' }

test('reads all fields of a banner', () => {
  const banner = {
    campaignType: 'WEBVIEW',
    bannerUrl: texts,
    bannerBgUrl: texts,
    webviewTitle: texts,
    webviewUrl: 'https://a.b',
    hasButton: true,
    buttonGotoPage: '/visit-store',
    buttonGotoPageArgs: { id: 1 },
    buttonLabel: texts,
  }
  expect(missingFields(campaignBanner, banner)).toEqual([])
})
