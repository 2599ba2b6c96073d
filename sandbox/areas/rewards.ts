import { Hono } from 'hono'
import { success } from '../replies'
import { memberOf } from '../world/accounts'

/** What members get beside their reports. */
export const calls = new Hono().get('/api/users/korva-qr-content', (c) => {
  memberOf(c)
  return success(c, {
    bannerUrl: '/cdn/partners/korva-banner.svg',
    logoUrl: '/cdn/partners/korva-logo.svg',
    description: 'Show this code at the counter and get your drink the way your DNA likes it.',
    branches: ['Korva Ari', 'Korva Thonglor', 'Korva Sathorn'],
  })
})
