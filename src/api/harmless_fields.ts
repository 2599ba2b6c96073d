/**
 * What of a reply may be logged. Everything else can be personal: messages repeat what somebody has typed, and data is
 * about the user.
 */
export function harmlessFields(body: unknown): string {
  const { status, code, message } = Object(body)
  const word = (value: unknown) => (typeof value === 'string' && /^\w+$/.test(value) ? value : undefined)
  return JSON.stringify({
    status: word(status),
    code: word(code),
    message: harmlessMessages.find((it) => it === message),
  })
}

/** The error log tells by it what needs nobody's attention. */
const harmlessMessages = ['No campaign is active']
