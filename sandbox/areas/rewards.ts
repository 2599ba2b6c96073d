import { Hono } from 'hono'
import { type Area, memberOf, success } from '../replies'

/** What members get beside their reports. */
export const rewardArea: Area = (world) =>
  new Hono().get('/api/users/korva-qr-content', (c) => {
    memberOf(world, c)
    return success(c, {
      bannerUrl: '/cdn/partners/korva-banner.svg',
      logoUrl: '/cdn/partners/korva-logo.svg',
      description: 'Show this code at the counter and get your drink the way your DNA likes it.',
      branches: ['Korva Ari', 'Korva Thonglor', 'Korva Sathorn'],
    })
  })
