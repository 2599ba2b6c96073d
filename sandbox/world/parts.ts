/*
 * What the operator's servers remember is the world: each subject has its own part of it, and others ask that subject.
 * There is one world in a process, however many sandboxes it starts.
 */

const beginnings: (() => void)[] = []

/**
 * Remembers these fields until the sandbox is reset; then they are as on the first day again. A list or map needs a
 * field of its own: `partOfWorld(() => ({ orders: new Map<number, Order>() }))`.
 */
export function partOfWorld<Part extends object & { [Symbol.iterator]?: never }>(firstDay: () => Part): Part {
  const part = firstDay()
  beginnings.push(() => Object.assign(part, firstDay()))
  return part
}

export function resetWorld(): void {
  for (const begin of beginnings) begin()
}

const ids = partOfWorld(() => ({ next: 9001 }))

/** For whatever is made from now on. */
export function newId(): number {
  return ids.next++
}
