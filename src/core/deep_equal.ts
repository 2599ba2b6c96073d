/**
 * Compares arrays, maps, sets, dates and plain objects by content. Other class instances, such as `File` or `URL`, may
 * have private state, so they are compared by identity.
 */
export function deepEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false
  const prototype = Object.getPrototypeOf(a)
  if (prototype !== Object.getPrototypeOf(b)) return false
  // Comparing by index is faster than comparing by key. This matters for long lists, because every state change
  // compares them.
  if (Array.isArray(a)) {
    const otherArray = b as readonly unknown[]
    return a.length === otherArray.length && a.every((element, index) => deepEqual(element, otherArray[index]))
  }
  if (a instanceof Date) return a.getTime() === (b as Date).getTime()
  if (a instanceof Map || a instanceof Set) return deepEqual([...a], [...(b as Map<unknown, unknown>)])
  // The prototype of a plain object has no prototype itself. Don't compare `prototype` with `Object.prototype`, because
  // each iframe has a separate `Object.prototype`.
  const isPlain = prototype === null || Object.getPrototypeOf(prototype) === null
  const keys = Object.keys(a)
  return (
    isPlain &&
    keys.length === Object.keys(b).length &&
    keys.every((key) => Object.hasOwn(b, key) && deepEqual(a[key as keyof typeof a], b[key as keyof typeof b]))
  )
}
