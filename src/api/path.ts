/** The path of a call, and its pattern, which can be logged since it leaves out the values. */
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
 * Builds the path of a call: path`users/confirm-email/${code}`. Each value becomes one encoded segment, so
 * that nothing from outside can lead to another call.
 */
export function path(texts: TemplateStringsArray, ...values: (string | number | Path)[]): Path {
  const fill = (inText: (value: string | number | Path) => string) =>
    texts.reduce((built, text, index) => built + inText(values[index - 1] ?? '') + text)
  return new Path(
    fill((value) => (value instanceof Path ? String(value) : encodeSegment(value))),
    fill((value) => (value instanceof Path ? value.pattern : '*')),
  )
}

function encodeSegment(value: string | number): string {
  const segment = String(value)
  if (segment === '' || segment === '.' || segment === '..') throw new Error('A value is missing in the path of a call')
  return encodeURIComponent(segment)
}
