/** Compares arrays, maps, sets, dates and plain objects by content, and all other objects with `===`. */
export function deepEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false
  const prototype = Object.getPrototypeOf(a)
  if (prototype !== Object.getPrototypeOf(b)) return false
  // Comparing arrays by index is much faster than comparing them by key.
  if (Array.isArray(a)) {
    const otherArray = b as readonly unknown[]
    return a.length === otherArray.length && a.every((element, index) => deepEqual(element, otherArray[index]))
  }
  if (a instanceof Date) return a.getTime() === (b as Date).getTime()
  if (a instanceof Map || a instanceof Set) return deepEqual([...a], [...(b as Map<unknown, unknown>)])
  // Don't compare with `Object.prototype`, because objects from an iframe have a different prototype.
  const isPlain = prototype === null || Object.getPrototypeOf(prototype) === null
  const keys = Object.keys(a)
  return (
    isPlain &&
    keys.length === Object.keys(b).length &&
    keys.every((key) => Object.hasOwn(b, key) && deepEqual(a[key as keyof typeof a], b[key as keyof typeof b]))
  )
}
