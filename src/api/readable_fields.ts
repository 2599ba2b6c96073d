import * as v from 'valibot'
import { reportCrash } from '../telemetry/error_log'
import type { Field } from './fields'
import { tryToRead } from './reply'

/*
 * For replies that must stay usable when some of their values are invalid. Invalid values are dropped and reported; the
 * report does not contain the value.
 */

/**
 * Fields of a model that may be unreadable: they read as if they were missing. For records that count whatever else
 * is wrong with them, and for fields that no screen needs.
 *
 *   model({ id: int, ...eachIfReadable({ bankCode: text, isUsed: withDefault(bool, false) }) })
 */
export function eachIfReadable<Fields extends Record<string, Field>>(fields: Fields): Fields {
  const lenient = Object.entries(fields).map(([name, field]) => [name, ifReadable(name, field)])
  return Object.fromEntries(lenient) as Fields
}

/** A list without the elements that can't be read; a missing list is empty. */
export function readableOf<T>(element: Field<T>): Field<readonly NonNullable<T>[]> {
  return v.pipe(
    v.nullish(v.array(v.unknown()), () => []),
    v.transform((found) => found.flatMap((one) => readOrReport(element, one) ?? [])),
  )
}

function ifReadable<T>(name: string, field: Field<T>): Field<T> {
  const missing = v.parse(field, undefined)
  return v.pipe(
    v.unknown(),
    v.transform((found) => (found == null ? missing : (readOrReport(field, found, name) ?? missing))),
    // Holds the keys under which the server sends the field.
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

/** Reports each fault only once, since every element of a long list can have it. */
function report(fault: string): void {
  if (reported.has(fault)) return
  reported.add(fault)
  reportCrash(`A part of a reply was left out: ${fault}`)
}
