import * as v from 'valibot'
import { httpError } from '../replies'

/** Declares a value that tests can change on the server. */
export function change<Schema extends v.GenericSchema>(schema: Schema, apply: (value: v.InferOutput<Schema>) => void) {
  return v.optional(
    v.pipe(
      schema,
      v.transform((value) => () => apply(value)),
    ),
  )
}

/** Declares values that tests can change, such as the status of each kit: `{ kits: { VD25C20514: 'READY' } }`. */
export function changeEach<Schema extends v.GenericSchema>(
  schema: Schema,
  apply: (key: string, value: v.InferOutput<Schema>) => void,
) {
  return change(v.record(v.string(), schema), (valuesByKey) => {
    for (const [key, value] of Object.entries(valuesByKey)) apply(key, value)
  })
}

export function requireExisting<Value>(value: Value | undefined, name: string): Value {
  if (value !== undefined) return value
  throw httpError(400, { status: 'error', message: `There is no ${name} in the sandbox` })
}
