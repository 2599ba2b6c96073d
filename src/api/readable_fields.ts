import * as v from 'valibot'
import { reportCrash } from '../telemetry/error_log'
import type { Field } from './fields'
import { tryToRead } from './reply'

/*
 * For replies that must be of use even when a part of them is odd. What can't be read is reported, without its value.
 */

/** Null where the value can't be read. */
function ifReadable<T>(field: Field<T>): Field<T | null> {
  return v.pipe(
    v.unknown(),
    v.transform((found) => (found == null ? null : (readOrReport(field, found) ?? null))),
  )
}

/** The same for each of these fields of a model. */
export function eachIfReadable<Fields extends Record<string, Field>>(fields: Fields) {
  const lenient = Object.entries(fields).map(([name, field]) => [name, ifReadable(field)])
  return Object.fromEntries(lenient) as { [Name in keyof Fields]: Field<v.InferOutput<Fields[Name]> | null> }
}

/** A list without the elements that can't be read; a missing list is empty. */
export function readableOf<T>(element: Field<T>): Field<readonly NonNullable<T>[]> {
  return v.pipe(
    v.nullish(v.array(v.unknown()), () => []),
    v.transform((found) => found.flatMap((one) => readOrReport(element, one) ?? [])),
  )
}

function readOrReport<T>(field: Field<T>, found: unknown): NonNullable<T> | undefined {
  const { value, fault } = tryToRead(field, found)
  if (value === undefined) reportCrash(`A part of a reply was left out, ${fault}`)
  return value
}
