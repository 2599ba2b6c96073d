/** Returns the parts of a reply that may be logged. All others can be personal data, even messages to the user. */
export function loggableFields(body: unknown): string {
  const { status, code, message } = Object(body)
  const word = (value: unknown) => (typeof value === 'string' && /^\w+$/.test(value) ? value : undefined)
  return JSON.stringify({
    status: word(status),
    code: word(code),
    message: loggableMessages.find((it) => it === message),
  })
}

/** `logError` recognizes this error by its message and ignores it. */
const loggableMessages = ['No campaign is active']
