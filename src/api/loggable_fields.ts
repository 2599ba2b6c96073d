/** Returns the parts of a reply that may be logged, because they contain no personal data. */
export function loggableFields(body: unknown): string {
  const { status, code, message } = Object(body)
  const ifSingleWord = (value: unknown) => (typeof value === 'string' && /^\w+$/.test(value) ? value : undefined)
  return JSON.stringify({
    status: ifSingleWord(status),
    code: ifSingleWord(code),
    message: loggableMessages.find((loggable) => loggable === message),
  })
}

/** Messages from the server that contain no personal data. */
const loggableMessages = ['No campaign is active']
