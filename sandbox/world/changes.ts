import * as v from 'valibot'
import { httpError } from '../replies'

/**
 * Declares a value that tests can change on the server. `apply` runs only after the whole request has been validated.
 */
export function change<Wanted extends v.GenericSchema>(wanted: Wanted, apply: (wanted: v.InferOutput<Wanted>) => void) {
  return v.optional(
    v.pipe(
      wanted,
      v.transform((value) => () => apply(value)),
    ),
  )
}

/** Like `change`, but for an object with a value for each name: `{ kits: { VD25C20514: 'READY' } }`. */
export function changeEach<Wanted extends v.GenericSchema>(
  wanted: Wanted,
  apply: (name: string, wanted: v.InferOutput<Wanted>) => void,
) {
  return change(v.record(v.string(), wanted), (all) => {
    for (const [name, one] of Object.entries(all)) apply(name, one)
  })
}

/** Returns `thing`. If it is undefined, throws HTTP 400 with a message that contains `name`. */
export function existing<Thing>(thing: Thing | undefined, name: string): Thing {
  if (thing !== undefined) return thing
  throw httpError(400, { status: 'error', message: `There is no ${name} in the sandbox` })
}
