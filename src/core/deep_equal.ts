/**
 * Compares plain values, lists, maps and objects by their whole content. An object of a class, such as a file, an
 * address or an error, keeps its content where nobody can look: it equals only itself.
 */
export function deepEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false
  const prototype = Object.getPrototypeOf(a)
  if (prototype !== Object.getPrototypeOf(b)) return false
  // Long lists are compared with each change of a state.
  if (Array.isArray(a)) {
    const other = b as readonly unknown[]
    return a.length === other.length && a.every((element, index) => deepEqual(element, other[index]))
  }
  if (a instanceof Date) return a.getTime() === (b as Date).getTime()
  if (a instanceof Map || a instanceof Set) return deepEqual([...a], [...(b as Map<unknown, unknown>)])
  // An object that came from elsewhere, such as another frame, has the same parentage under another identity.
  const isPlain = prototype === null || Object.getPrototypeOf(prototype) === null
  const keys = Object.keys(a)
  return (
    isPlain &&
    keys.length === Object.keys(b).length &&
    keys.every((key) => Object.hasOwn(b, key) && deepEqual(a[key as keyof typeof a], b[key as keyof typeof b]))
  )
}
