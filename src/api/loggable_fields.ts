/**
 * Returns the parts of a reply that may be logged: `status` and `code` if they are single words, and `message` if it
 * is one of the `loggableMessages`. All other parts can contain personal data.
 */
export function loggableFields(body: unknown): string {
  const { status, code, message } = Object(body)
  const ifSingleWord = (value: unknown) => (typeof value === 'string' && /^\w+$/.test(value) ? value : undefined)
  return JSON.stringify({
    status: ifSingleWord(status),
    code: ifSingleWord(code),
    message: loggableMessages.find((loggable) => loggable === message),
  })
}

/** Messages without personal data. `logError` needs them to recognize errors that it must ignore. */
const loggableMessages = ['No campaign is active']
