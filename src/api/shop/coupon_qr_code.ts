import { parseWholeNumber } from '../../core/number_format'
import { build } from '../../session/build_settings'
import { reportCrash } from '../../telemetry/error_log'

export interface CouponQRCode {
  /** Can contain "/", so encode it in URLs. */
  readonly code: string
  readonly metadata: number | null
}

/** Parses a coupon link such as "https://…/c/SPRING?metadata=5". Returns null for any other text. */
export function parseCouponCodeFromUrl(text: string): CouponQRCode | null {
  try {
    const { hostname, pathname, searchParams } = new URL(text)
    if (!isMemberDomain(hostname) || !pathname.startsWith('/c/')) return null
    return {
      code: decodeURIComponent(pathname.slice('/c/'.length)),
      metadata: parseWholeNumber(searchParams.get('metadata')),
    }
  } catch {
    // Don't report the text: it can be private, such as a Wi-Fi password.
    reportCrash('A scanned code is not a valid URL')
    return null
  }
}

/** True for domains such as "velmor.example" and "www.velmor.example". */
function isMemberDomain(host: string): boolean {
  const domain = new URL(build().VELMOR_SHOP_WWW_URL).hostname.replace(/^www\./, '')
  return host === domain || host.endsWith(`.${domain}`)
}
