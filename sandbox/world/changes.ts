import * as v from 'valibot'
import { httpError } from '../replies'

/** Lets tests and curious people change something from outside. It happens once the whole request has proven valid. */
export function change<Wanted extends v.GenericSchema>(wanted: Wanted, apply: (wanted: v.InferOutput<Wanted>) => void) {
  return v.optional(
    v.pipe(
      wanted,
      v.transform((value) => () => apply(value)),
    ),
  )
}

/** The same for many at once, each under its name: `{ kits: { VD25C20514: 'READY' } }`. */
export function changeEach<Wanted extends v.GenericSchema>(
  wanted: Wanted,
  apply: (name: string, wanted: v.InferOutput<Wanted>) => void,
) {
  return change(v.record(v.string(), wanted), (all) => {
    for (const [name, one] of Object.entries(all)) apply(name, one)
  })
}

/** What a change is about; without it, the answer says what is missing. */
export function existing<Thing>(thing: Thing | undefined, name: string): Thing {
  if (thing !== undefined) return thing
  throw httpError(400, { status: 'error', message: `There is no ${name} in the sandbox` })
}
