import { wholeNumberOf } from '../../core/number_format'
import { build } from '../../session/build_settings'
import { reportCrash } from '../../telemetry/error_log'

/** What the QR code of a coupon holds. */
export interface CouponQRCode {
  /** May hold anything, "/" too: encode it in a path. */
  readonly code: string
  readonly metadata: number | null
}

/** Reads the address in a scanned code, "https://…/c/SPRING?metadata=5"; null when it is none of a coupon of ours. */
export function parseCouponCodeFromUrl(text: string): CouponQRCode | null {
  try {
    const { hostname, pathname, searchParams } = new URL(text)
    if (!isMemberDomain(hostname) || !pathname.startsWith('/c/')) return null
    return {
      code: decodeURIComponent(pathname.slice('/c/'.length)),
      metadata: wholeNumberOf(searchParams.get('metadata')),
    }
  } catch {
    // The text itself stays out of the report: people scan all sorts of things.
    reportCrash('A scanned code holds no address')
    return null
  }
}

/** The shop's domain without "www", and all of its subdomains. */
function isMemberDomain(host: string): boolean {
  const domain = new URL(build().VELMOR_SHOP_WWW_URL).hostname.replace(/^www\./, '')
  return host === domain || host.endsWith(`.${domain}`)
}
