import * as v from 'valibot'
import { reportCrash } from '../telemetry/error_log'
import type { Field } from './fields'
import { tryToRead } from './reply'

/**
 * Treats invalid fields as missing, so that the app can still use the rest of the reply:
 *
 *   model({ id: int, ...eachIfReadable({ bankCode: text, isUsed: withDefault(bool, false) }) })
 */
export function eachIfReadable<Fields extends Record<string, Field>>(fields: Fields): Fields {
  const lenient = Object.entries(fields).map(([name, field]) => [name, ifReadable(name, field)])
  return Object.fromEntries(lenient) as Fields
}

/** Omits invalid elements. */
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

/** Reports a fault only once, because all elements of a long list can have the same fault. */
function report(fault: string): void {
  if (reported.has(fault)) return
  reported.add(fault)
  reportCrash(`Ignored an invalid value in a reply: ${fault}`)
}
