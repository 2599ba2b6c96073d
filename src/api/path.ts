/** Path of a request. `pattern` is the same path with "*" instead of IDs and other values, so it can be logged. */
export class Path {
  constructor(
    private readonly text: string,
    readonly pattern: string,
  ) {}

  toString(): string {
    return this.text
  }
}

/**
 * Builds the path of a request: path`users/confirm-email/${code}`. Encodes the values, so that a value such as
 * "../account" can't change the endpoint.
 */
export function path(texts: TemplateStringsArray, ...values: (string | number | Path)[]): Path {
  const fill = (toText: (value: string | number | Path) => string) =>
    texts.reduce((built, text, index) => built + toText(values[index - 1] ?? '') + text)
  return new Path(
    fill((value) => (value instanceof Path ? String(value) : encodeSegment(value))),
    fill((value) => (value instanceof Path ? value.pattern : '*')),
  )
}

function encodeSegment(value: string | number): string {
  const segment = String(value)
  if (segment === '' || segment === '.' || segment === '..') throw new Error('Invalid value in a request path')
  return encodeURIComponent(segment)
}
