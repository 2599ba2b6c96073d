import { buildSettings } from '../../../sandbox/build_settings'
import { phone } from '../../platform/phone'
import { installBuildSettings } from '../../session/build_settings'
import { parseCouponCodeFromUrl } from './coupon_qr_code'

test.each([
  ['https://velmor.example/c/SPRING', { code: 'SPRING', metadata: null }],
  ['https://member.velmor.example/c/A/%E0%B8%81?metadata=-5&x=1', { code: 'A/ก', metadata: -5 }],
  ['https://velmor.example/c/?metadata=abc', { code: '', metadata: null }],
  ['https://evilvelmor.example/c/SPRING', null],
  ['https://velmor.example.evil.example/c/SPRING', null],
  ['https://velmor.example/shop/c/SPRING', null],
  ['WIFI:S:home;P:secret;;', null],
  ['SPRING', null],
])('parses %s', (text, coupon) => {
  installBuildSettings({ ...buildSettings(4000, 'dna'), VELMOR_SHOP_WWW_URL: 'https://www.velmor.example' })
  expect(parseCouponCodeFromUrl(text)).toEqual(coupon)
  expect(JSON.stringify(phone.crashReports)).not.toContain('SPRING')
})
