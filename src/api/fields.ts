import * as v from 'valibot'
import { inDeviceTime, inThaiTime, type Moment, parseServerDate, type ServerDate } from '../core/server_date'

/*
 * Building blocks for models, which describe and validate the server's replies. A missing value becomes null or the
 * given default. A value of the wrong type makes the whole reply invalid. Unknown keys are ignored.
 *
 *   export const partner = model({
 *     name: text,
 *     visits: withDefault(int, 0),
 *     tags: listOf(text),
 *     logoUrl: fromKey('logo_url', text),
 *   })
 *   export type Partner = Infer<typeof partner>
 */

/** Schema for one value of a reply. `T` is the type of the value in the app. */
export type Field<T = unknown> = v.GenericSchema<unknown, T>
/** Type of a model's values, without null. */
export type Infer<F extends Field> = NonNullable<v.InferOutput<F>>

const jsonObject = v.custom<Record<string, unknown>>(
  (value) => typeof value === 'object' && value !== null && !Array.isArray(value),
  'not an object',
)

export const text: Field<string | null> = v.nullish(v.string(), null)
export const int: Field<number | null> = v.nullish(v.pipe(v.number(), v.integer('not a whole number')), null)
export const num: Field<number | null> = v.nullish(v.number(), null)
export const bool: Field<boolean | null> = v.nullish(v.boolean(), null)
export const anything: Field<unknown> = v.nullish(v.unknown(), null)
export const anyObject: Field<Readonly<Record<string, unknown>> | null> = v.nullish(jsonObject, null)
export const nothing = always(null)

/** Ignores the value in the reply and returns `value`. */
export function always<const T>(value: T): Field<T> {
  return v.pipe(
    v.unknown(),
    v.transform(() => value),
  )
}

/** A missing value makes the whole reply invalid. */
export function required<T>(field: Field<T>): Field<NonNullable<T>> {
  return v.pipe(
    v.unknown(),
    v.check(isPresent, 'a required value is missing'),
    field,
    v.check(isPresent, 'a required value is missing'),
    v.transform((value) => value as NonNullable<T>),
  )
}

export function withDefault<T>(field: Field<T>, value: NonNullable<T>): Field<NonNullable<T>> {
  return v.pipe(
    field,
    v.transform((found) => found ?? value),
  )
}

/** Returns null for a missing list or map. Without `orNull`, it becomes an empty one. */
export function orNull<T>(field: Field<T>): Field<T | null> {
  return v.nullish(field, null)
}

export function model<Fields extends Record<string, Field>>(
  fields: Fields,
): Field<{ readonly [Name in keyof Fields]: v.InferOutput<Fields[Name]> } | null> {
  const keysByName = Object.entries(fields).map(([name, field]) => [name, keysOf(field) ?? [name]] as const)
  const byName = (found: Record<string, unknown>) =>
    Object.fromEntries(keysByName.map(([name, keys]) => [name, keys.map((key) => found[key]).find(isPresent)]))
  return v.nullish(v.pipe(jsonObject, v.transform(byName), v.object(fields)), null)
}

/** For a field that has another name in the server's reply. With several keys, the first one with a value is used. */
export function fromKey<T>(keys: string | readonly string[], field: Field<T>): Field<T> {
  return v.pipe(field, v.metadata({ keys: [keys].flat() }))
}

/** A missing list becomes an empty one. */
export function listOf<T>(element: Field<T>): Field<readonly NonNullable<T>[]> {
  return v.nullish(v.array(required(element)), () => [])
}

/** A JSON object whose keys are data, such as country codes. Keeps their order. A missing map becomes an empty one. */
export function mapOf<T>(value: Field<T>): Field<ReadonlyMap<string, NonNullable<T>>> {
  return v.pipe(
    v.nullish(v.pipe(jsonObject, v.record(v.string(), required(value))), {}),
    v.transform((found) => new Map(Object.entries(found))),
  )
}

/** Accepts these names in upper or lower case. Any other text becomes null. */
export function enumByName<const Name extends string>(names: readonly Name[]): Field<Name | null> {
  return v.pipe(
    text,
    v.transform((found) => memberByName(names, found)),
  )
}

/** Converts the server's texts to names, for example with `{ creditCard: 'CC' }`. Any other text becomes null. */
export function enumByText<const Name extends string>(texts: Readonly<Record<Name, string>>): Field<Name | null> {
  return v.pipe(
    text,
    v.transform((found) => nameOfText(texts, found)),
  )
}

/** Like `enumByText`, but an unknown text makes the whole reply invalid. */
export function enumByKnownText<const Name extends string>(texts: Readonly<Record<Name, string>>): Field<Name | null> {
  return v.pipe(
    text,
    v.check(
      (found) => found === null || nameOfText(texts, found) !== null,
      ({ input }) => `Unknown enum value: ${input}`,
    ),
    v.transform((found) => nameOfText(texts, found)),
  )
}

/** A date, shown in UTC if the server sends a time zone. An invalid date makes the whole reply invalid. */
export const serverDate: Field<ServerDate | null> = v.pipe(
  text,
  v.check((found) => found === null || parseServerDate(found) !== undefined, 'not a date'),
  v.transform(toDate),
)
/** A timestamp, for example to compare it with the current time. A date without time becomes midnight in UTC. */
export const serverMoment: Field<Moment | null> = v.pipe(serverDate, v.transform(toMoment))
/** Like `serverMoment`, but shown in the phone's time zone. */
export const deviceMoment: Field<Moment | null> = v.pipe(
  serverMoment,
  v.transform((found) => found && { ...found, clock: 'device' as const }),
)
/** Like `serverDate`, but an invalid date becomes null. */
export const lenientDate: Field<ServerDate | null> = v.pipe(text, v.transform(toDate))
/** Like `serverDate`, but shown in Thai time. */
export const thaiDate: Field<ServerDate | null> = v.pipe(serverDate, v.transform(toThaiTime))
export const lenientThaiDate: Field<ServerDate | null> = v.pipe(lenientDate, v.transform(toThaiTime))
/** Like `serverDate`, but shown in the phone's time zone. */
export const deviceDate: Field<ServerDate | null> = v.pipe(
  serverDate,
  v.transform((found) => found && inDeviceTime(found)),
)

function memberByName<const Name extends string>(
  names: readonly Name[],
  found: string | null | undefined,
): Name | null {
  return names.find((name) => name.toLowerCase() === found?.toLowerCase()) ?? null
}

function keysOf(field: Field): readonly string[] | undefined {
  return v.getMetadata(field).keys as readonly string[] | undefined
}

function nameOfText<Name extends string>(texts: Readonly<Record<Name, string>>, found: string | null): Name | null {
  return (Object.keys(texts) as Name[]).find((name) => texts[name] === found) ?? null
}

function isPresent(value: unknown): boolean {
  return value !== null && value !== undefined
}

function toDate(found: string | null): ServerDate | null {
  return found === null ? null : (parseServerDate(found) ?? null)
}

function toMoment(date: ServerDate | null): Moment | null {
  return date && 'day' in date ? { moment: Date.parse(date.day), clock: 'utc' } : date
}

function toThaiTime(date: ServerDate | null): ServerDate | null {
  return date && inThaiTime(date)
}
