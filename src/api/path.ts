/**
 * Builds the path of a call: path`users/confirm-email/${code}`. Each value becomes one encoded segment, so
 * that nothing from outside can lead to another call.
 */
export function path(texts: TemplateStringsArray, ...values: (string | number)[]): string {
  return texts.reduce((built, text, index) => built + encodeSegment(values[index - 1] ?? '') + text)
}

function encodeSegment(value: string | number): string {
  const segment = String(value)
  if (segment === '' || segment === '.' || segment === '..') throw new Error('A value is missing in the path of a call')
  return encodeURIComponent(segment)
}
