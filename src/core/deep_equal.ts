/**
 * Compares arrays, maps, sets, dates and plain objects by content. Other class instances, such as `File` or `URL`, may
 * have private state, so they are compared by identity.
 */
export function deepEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false
  const prototype = Object.getPrototypeOf(a)
  if (prototype !== Object.getPrototypeOf(b)) return false
  // A faster comparison for arrays, because every state change compares long lists.
  if (Array.isArray(a)) {
    const other = b as readonly unknown[]
    return a.length === other.length && a.every((element, index) => deepEqual(element, other[index]))
  }
  if (a instanceof Date) return a.getTime() === (b as Date).getTime()
  if (a instanceof Map || a instanceof Set) return deepEqual([...a], [...(b as Map<unknown, unknown>)])
  // Don't compare with `Object.prototype`: plain objects from another frame have a different one.
  const isPlain = prototype === null || Object.getPrototypeOf(prototype) === null
  const keys = Object.keys(a)
  return (
    isPlain &&
    keys.length === Object.keys(b).length &&
    keys.every((key) => Object.hasOwn(b, key) && deepEqual(a[key as keyof typeof a], b[key as keyof typeof b]))
  )
}
