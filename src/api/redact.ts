const MASK = '********'
const SECRET_NAME = /password|token|^card$|card_?number|security_?code|cvv|expiration|digits$/i
const CODE_IN_PATH = /(confirm-email|register-data)\/[^/?#]+/g

/** The JSON of a body as it may be logged: what is secret under any name and at any depth is masked. */
export function redactedJson(body: unknown): string {
  return JSON.stringify(body ?? null, (name, value) => (SECRET_NAME.test(name) && value != null ? MASK : value))
}

/** An address without the codes and secrets that it carries. */
export function redactedUrl(url: string): string {
  return url
    .replace(CODE_IN_PATH, `$1/${MASK}`)
    .replace(/([?&])([^=&#]+)=[^&#]*/g, (all, mark, name) => (SECRET_NAME.test(name) ? `${mark}${name}=${MASK}` : all))
}
