import * as v from 'valibot'
import { reportCrash } from '../telemetry/error_log'
import type { Field } from './fields'
import { tryToRead } from './reply'

/*
 * For replies that must stay usable even if some of their values are invalid. The app ignores these values and reports
 * which fields are invalid, but not their content.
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

/** Omits the invalid elements of a list. A missing list becomes empty. */
export function listOfReadable<T>(element: Field<T>): Field<readonly NonNullable<T>[]> {
  return v.pipe(
    v.nullish(v.array(v.unknown()), () => []),
    v.transform((values) => values.flatMap((value) => readOrReport(element, value) ?? [])),
  )
}

function ifReadable<T>(name: string, field: Field<T>): Field<T> {
  const defaultValue = v.parse(field, undefined)
  return v.pipe(
    v.unknown(),
    v.transform((value) => (value == null ? defaultValue : (readOrReport(field, value, name) ?? defaultValue))),
    // `fromKey` stores the keys of a field in its metadata. Copy them to the new field.
    v.metadata(v.getMetadata(field)),
  )
}

function readOrReport<T>(field: Field<T>, value: unknown, name = 'an element'): NonNullable<T> | undefined {
  const result = v.safeParse(field, value)
  if (result.success && result.output != null) return result.output
  report(`${name}, ${tryToRead(field, value).fault}`)
  return undefined
}

const reported = new Set<string>()

/** Reports each fault only once, because all elements of a long list can have the same fault. */
function report(fault: string): void {
  if (reported.has(fault)) return
  reported.add(fault)
  reportCrash(`Ignored an invalid value in a reply: ${fault}`)
}
