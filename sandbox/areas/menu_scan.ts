import { Hono } from 'hono'
import { scanIntroductions } from '../data/menu_scan'
import { success } from '../replies'
import { callerOf } from '../world/accounts'

/** The scan of menus. */
export const calls = new Hono().get('/api/ai/food-suggest/privacy', (c) => {
  callerOf(c)
  const texts = scanIntroductions[c.req.header('language') ?? 'en'] ?? scanIntroductions.en
  // Icon and pictures are the app's own unless the server names others.
  const looks = { velmorScanIcon: null, privacyImage: null, welcomeImage: null }
  return success(c, { ...looks, ...texts, privacyTitleColor: '0xFF0B6E69', welcomeTitleColor: '' })
})
