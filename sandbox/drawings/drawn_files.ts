/*
 * Serves the app's pictures and animations, which are drawn on request or kept as constants
 * instead of being read from image files. Each route maps a path to a drawing function, and a
 * shared helper turns the result into a response or a 404. Hono tries routes in the order of
 * registration, so the general image patterns have to stay last. They answer with a placeholder
 * only for paths that no earlier route takes.
 */
import { type Context, Hono } from 'hono'
import { signUpCampaigns } from '../data/campaigns'
import { textIn } from '../data/localized'
import { requestLanguage } from '../replies'
import { animations } from './animations'
import { drawAnnouncement } from './announcements'
import { drawCareCardPicture } from './care_card_pictures'
import { drawCareIcon, drawCarePicture } from './care_package'
import { drawCoupon } from './coupons'
import { drawKitPackage } from './kit_package'
import { drawNewsPicture } from './news_pictures'
import { drawPartner } from './partners'
import { drawCampaignBanner, drawFlag, drawPlaceholder } from './pictures'
import { drawPortrait } from './portraits'
import { drawProduct } from './products'
import { drawAnswer } from './questionnaire_pictures'
import { drawQuizPicture } from './quiz_pictures'
import { drawReportCover, premiumBadge } from './report_covers'
import { coinbackLabel, drawBankLogo, drawFlashSale } from './shop_signs'
import { drawShopBanner, drawTabBanner } from './tab_banners'

export const drawnFiles = new Hono()
  .get('/cdn/animations/:name{.+\\.json}', (c) => {
    // The keys of `animations` have no extension, so "helix.json" is looked up as "helix".
    const animation = animations[c.req.param('name').replace('.json', '')]
    return animation ? c.json(animation) : c.notFound()
  })
  .get('/cdn/flags/:name', (c) => namedDrawing(c, drawFlag))
  .get('/cdn/campaigns/:name{.+\\.svg}', (c) => {
    // Compares with the extension included, since the route's pattern keeps it in the parameter.
    const campaign = signUpCampaigns.find(({ key }) => `${key}.svg` === c.req.param('name'))
    return campaign ? svg(drawCampaignBanner(textIn(requestLanguage(c), campaign.name))) : c.notFound()
  })
  .get('/cdn/reports/covers/:name', (c) => namedDrawing(c, drawReportCover))
  .get('/cdn/banners/:name', (c) => namedDrawing(c, drawTabBanner))
  .get('/cdn/announcements/:name', (c) => namedDrawing(c, drawAnnouncement))
  .get('/cdn/shop-banners/:name', (c) => namedDrawing(c, drawShopBanner))
  .get('/cdn/badges/premium.svg', () => svg(premiumBadge))
  .on('GET', ['/cdn/portraits/:name', '/cdn/care/doctors/:name'], (c) => namedDrawing(c, drawPortrait))
  .get('/cdn/care/cards/:name', (c) => namedDrawing(c, drawCareCardPicture))
  .get('/cdn/care/icons/:name', (c) => namedDrawing(c, drawCareIcon))
  .get('/cdn/care/answers/:name', (c) => namedDrawing(c, drawAnswer))
  .get('/cdn/care/dist/packages/:name', (c) => namedDrawing(c, drawCarePicture))
  .get('/cdn/products/:name', (c) => namedDrawing(c, drawProduct))
  .on('GET', ['/cdn/coupons/:name', '/cdn/rewards/:name'], (c) => namedDrawing(c, drawCoupon))
  .get('/cdn/banks/:name', (c) => namedDrawing(c, drawBankLogo))
  .get('/cdn/partners/:name', (c) => namedDrawing(c, drawPartner))
  .get('/cdn/flash-sales/:name', (c) => namedDrawing(c, drawFlashSale))
  .get('/cdn/videos/:name/hqdefault.jpg', (c) => {
    const name = c.req.param('name')
    // An unknown video still gets a picture here, whereas the news route below answers 404 for the
    // same name.
    return svg(drawNewsPicture(name) ?? drawPlaceholder(name))
  })
  .get('/cdn/news/:name', (c) => namedDrawing(c, drawNewsPicture))
  .get('/cdn/velmor-coins/dist/product-coinback-label.png', () => svg(coinbackLabel))
  .get('/cdn/quiz/:name', (c) => namedDrawing(c, drawQuizPicture))
  .get('/images/product-covers/package/:name', (c) => svg(drawKitPackage(c.req.param('name') === '2.png')))
  .on('GET', ['/cdn/:path{.+\\.(svg|png|webp)}', '/images/:path{.+\\.(svg|png|webp)}'], (c) =>
    svg(drawPlaceholder(c.req.param('path'))),
  )

/**
 * A null drawing ends the request with a 404. It doesn't fall through to the placeholder routes,
 * so a misspelled name stays noticeable.
 */
function namedDrawing(c: Context, draw: (name: string) => string | null) {
  // Removes only the last extension: "coffee-small.png" becomes "coffee-small". The extension has
  // no influence on the format.
  const drawing = draw((c.req.param('name') ?? '').replace(/\.\w+$/, ''))
  return drawing ? svg(drawing) : c.notFound()
}

function svg(drawing: string): Response {
  // Paths ending in .png or .jpg also return SVG, so clients have to go by the content type. They
  // may reuse a drawing for an hour, which can delay a change from showing.
  return new Response(drawing, { headers: { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=3600' } })
}
