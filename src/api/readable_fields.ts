import * as v from 'valibot'
import { reportCrash } from '../telemetry/error_log'
import type { Field } from './fields'
import { tryToRead } from './reply'

/*
 * For replies that must stay usable if some of their values are invalid. Invalid values are ignored and reported. The
 * reports don't contain the values.
 */

/**
 * Treats invalid fields of a model as missing. Use it for fields that no screen needs, and for records that the app
 * must show even if some of their fields are invalid.
 *
 *   model({ id: int, ...eachIfReadable({ bankCode: text, isUsed: withDefault(bool, false) }) })
 */
export function eachIfReadable<Fields extends Record<string, Field>>(fields: Fields): Fields {
  const lenient = Object.entries(fields).map(([name, field]) => [name, ifReadable(name, field)])
  return Object.fromEntries(lenient) as Fields
}

/** Omits the invalid elements of a list. A missing list becomes an empty one. */
export function readableOf<T>(element: Field<T>): Field<readonly NonNullable<T>[]> {
  return v.pipe(
    v.nullish(v.array(v.unknown()), () => []),
    v.transform((found) => found.flatMap((value) => readOrReport(element, value) ?? [])),
  )
}

function ifReadable<T>(name: string, field: Field<T>): Field<T> {
  const missing = v.parse(field, undefined)
  return v.pipe(
    v.unknown(),
    v.transform((found) => (found == null ? missing : (readOrReport(field, found, name) ?? missing))),
    // Keeps the keys that `fromKey` has set.
    v.metadata(v.getMetadata(field)),
  )
}

function readOrReport<T>(field: Field<T>, found: unknown, name = 'an element'): NonNullable<T> | undefined {
  const result = v.safeParse(field, found)
  if (result.success && result.output != null) return result.output
  report(`${name}, ${tryToRead(field, found).fault}`)
  return undefined
}

const reported = new Set<string>()

/** Reports each fault only once, because all elements of a long list can have the same one. */
function report(fault: string): void {
  if (reported.has(fault)) return
  reported.add(fault)
  reportCrash(`Ignored an invalid value in a reply: ${fault}`)
}
