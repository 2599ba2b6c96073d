/*
 * Holds the texts, pictures and targets of the campaigns. The banners are functions, because their
 * picture folder, and for one of them the origin of its web page, is known only to the caller.
 * Each banner spreads the result of `picturesOf` and adds its own target: a web page or a place in
 * the app. The sign-up campaigns are a separate list with ids of their own.
 */
import { localized } from './localized'

type BannerFolder = 'banners' | 'shop-banners'

/**
 * The name must match the picture files: `friends` in `banners` gives
 * `/cdn/banners/friends-en.svg`, and so on for each language. The background has no suffix, so all
 * three languages share `/cdn/banners/friends.svg`.
 */
const picturesOf = (name: string, folder: BannerFolder) => {
  const url = (kind = '') => `/cdn/${folder}/${name}${kind}.svg`
  return {
    bannerUrl: localized(url('-en'), url('-th'), url('-zh')),
    bannerBgUrl: localized(url(), url(), url()),
  }
}

export const campaigns = {
  familyWeek: {
    // The origin is needed here because `webviewUrl` is a full address, while the pictures stay
    // relative.
    banner: (origin: string, folder: BannerFolder) => ({
      ...picturesOf('family-week', folder),
      campaignType: 'WEBVIEW',
      webviewTitle: localized('Family week', 'สัปดาห์ครอบครัว', '家庭週'),
      webviewUrl: `${origin}/campaigns/12/family-week`,
      hasButton: true,
      buttonGotoPage: '/visit-store',
      buttonLabel: localized('Visit the shop', 'ไปที่ร้านค้า', '前往商店'),
    }),
    page: {
      en: {
        title: 'Two kits, one family',
        lead: 'Until Sunday the second DNA kit costs 20% less.',
        sections: [
          ['Why together?', 'Genes run in families. With two reports side by side you see what came from whom.'],
          ['How it works', 'Put two kits into your cart. The discount is taken off by itself.'],
        ],
      },
      th: {
        title: 'สองชุด หนึ่งครอบครัว',
        lead: 'ซื้อชุดตรวจ DNA ชุดที่สองลด 20% ถึงวันอาทิตย์นี้',
        sections: [
          ['ทำไมต้องตรวจด้วยกัน', 'ยีนส่งต่อกันในครอบครัว เทียบรายงานสองฉบับแล้วจะเห็นว่าอะไรมาจากใคร'],
          ['รับส่วนลดอย่างไร', 'ใส่ชุดตรวจสองชุดลงในตะกร้า ระบบจะลดราคาให้อัตโนมัติ'],
        ],
      },
      'zh-HK': {
        title: '兩套檢測，一個家',
        lead: '星期日前選購，第二套 DNA 檢測八折。',
        sections: [
          ['為甚麼要一起做？', '基因一脈相承。兩份報告放在一起，便知道哪些來自誰。'],
          ['如何享用優惠', '把兩套檢測放入購物車，系統會自動扣減。'],
        ],
      },
    },
  },
  friends: {
    // The origin goes unused, but keeps its place so that every banner can be called with the same
    // arguments.
    banner: (_: string, folder: BannerFolder) => ({
      ...picturesOf('friends', folder),
      campaignType: 'DEEPLINK',
      webviewTitle: localized('Bring a friend', 'ชวนเพื่อนมาตรวจ', '邀請朋友'),
      buttonGotoPage: '/referral-page',
    }),
  },
  familySet: {
    banner: (_: string, folder: BannerFolder) => ({
      ...picturesOf('family-set', folder),
      campaignType: 'DEEPLINK',
      webviewTitle: localized('Family set', 'เซ็ตครอบครัว', '家庭裝'),
      buttonGotoPage: '/marketplace/product',
      buttonGotoPageArgs: { productKey: 'family-set' },
    }),
  },
} as const

export const signUpCampaigns = [
  { id: 11, key: 'welcome', name: localized('A gift for new members', 'ของขวัญสำหรับสมาชิกใหม่', '新會員迎新禮物') },
  { id: 12, key: 'friends', name: localized('Bring a friend along', 'ชวนเพื่อนมาด้วยกัน', '邀請朋友一起加入') },
]
