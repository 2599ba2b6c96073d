const MASK = '********'
const SECRET_NAME =
  /password|token|^activation|^card$|card_?number|security_?code|expiration_?(month|year)|(first|last)_?digits|fingerprint/i
/** Who somebody is, where they live, what they pay, what they think, and the way into their consultation. */
const PRIVATE_NAME =
  /^(address|phone_?number|meeting_?link|careMember|careCurrentBillData|careMemberInfo|addressInfo|profileInfo|guestUUID|answer|comments?|referralCode)$/i
/** The payment gateway hands out the token of a card as its "id". */
const CARD_TOKEN = /^tokn_/
const CODE_IN_PATH = /(confirm-email|register-data)\/[^/?#]+/g

/** What people tell of themselves and their doctor, beside the code of their DNA kit, where they live, and what goes there. */
const PERSONAL_CALL =
  /users\/(register-kit|addProfile|profile)\b|\/shipping\/|marketplace\/(order|cart\/(detail|placeOrder))\b|care\/(questionnaire|appointments)\b/

/**
 * The JSON of a body as it may be logged: what is secret is masked at any depth. Of the calls that carry personal
 * records, only how they ended.
 */
export function redactedJson(body: unknown, url = ''): string {
  if (body instanceof FormData) return '(an upload)'
  if (typeof body === 'string') return `(${body.length} characters that are no JSON)`
  const shown = PERSONAL_CALL.test(url) ? outcomeOf(body) : body
  return JSON.stringify(shown ?? null, (name, value) => {
    const isSecret =
      SECRET_NAME.test(name) || PRIVATE_NAME.test(name) || (typeof value === 'string' && CARD_TOKEN.test(value))
    return isSecret && value != null ? MASK : value
  })
}

const outcomeOf = (body: unknown) => {
  const { status, code } = Object(body)
  return { status, code }
}

/** An address without the codes and secrets that it carries. */
export function redactedUrl(url: string): string {
  return url
    .replace(CODE_IN_PATH, `$1/${MASK}`)
    .replace(/([?&])([^=&#]+)=[^&#]*/g, (all, mark, name) => (SECRET_NAME.test(name) ? `${mark}${name}=${MASK}` : all))
}
