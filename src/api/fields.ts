import * as v from 'valibot'
import { inDeviceTime, inThaiTime, type Moment, momentOf, parseServerDate, type ServerDate } from '../core/server_date'

/*
 * Models describe the replies of the server. A missing value becomes null. A value of the wrong type makes the whole
 * reply invalid.
 *
 *   export const partner = model({
 *     name: text,
 *     visits: withDefault(int, 0),
 *     tags: listOf(text),
 *     logoUrl: fromKey('logo_url', text),
 *   })
 *   export type Partner = Infer<typeof partner>
 */

export type Field<T = unknown> = v.GenericSchema<unknown, T>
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

export function always<const T>(value: T): Field<T> {
  return v.pipe(
    v.unknown(),
    v.transform(() => value),
  )
}

/** Makes the whole reply invalid if the value is missing. */
export function required<T>(field: Field<T>): Field<NonNullable<T>> {
  return v.pipe(
    v.unknown(),
    v.check(isPresent, 'a required value is missing'),
    field,
    v.check(isPresent, 'a required value is missing'),
    v.transform((value) => value as NonNullable<T>),
  )
}

export function withDefault<T>(field: Field<T>, defaultValue: NonNullable<T>): Field<NonNullable<T>> {
  return v.pipe(
    field,
    v.transform((value) => value ?? defaultValue),
  )
}

export function unused(field: Field): Field<null> {
  return v.pipe(
    field,
    v.transform(() => null),
  )
}

/** A missing list or map becomes null instead of empty. */
export function orNull<T>(field: Field<T>): Field<T | null> {
  return v.nullish(field, null)
}

export function model<Fields extends Record<string, Field>>(
  fields: Fields,
): Field<{ readonly [Name in keyof Fields]: v.InferOutput<Fields[Name]> } | null> {
  const keysByName = Object.entries(fields).map(([name, field]) => [name, keysOf(field) ?? [name]] as const)
  const selectFields = (body: Record<string, unknown>) =>
    Object.fromEntries(keysByName.map(([name, keys]) => [name, keys.map((key) => body[key]).find(isPresent)]))
  return v.nullish(v.pipe(jsonObject, v.transform(selectFields), v.object(fields)), null)
}

/** Reads the value from the first of these `keys` that has a value. */
export function fromKey<T>(keys: string | readonly string[], field: Field<T>): Field<T> {
  return v.pipe(field, v.metadata({ keys: [keys].flat() }))
}

/** A missing list becomes empty. */
export function listOf<T>(element: Field<T>): Field<readonly NonNullable<T>[]> {
  return v.nullish(v.array(required(element)), () => [])
}

/** For a JSON object whose keys are data, such as country codes. */
export function mapOf<T>(value: Field<T>): Field<ReadonlyMap<string, NonNullable<T>>> {
  return v.pipe(
    v.nullish(v.pipe(jsonObject, v.record(v.string(), required(value))), {}),
    v.transform((object) => new Map(Object.entries(object))),
  )
}

/** Reads one of `names`, ignoring upper and lower case. An unknown text becomes null. */
export function enumByName<const Name extends string>(names: readonly Name[]): Field<Name | null> {
  return v.pipe(
    text,
    v.transform((value) => findName(names, value)),
  )
}

/** `enumByText({ creditCard: 'CC' })` converts "CC" to "creditCard". An unknown text becomes null. */
export function enumByText<const Name extends string>(texts: Readonly<Record<Name, string>>): Field<Name | null> {
  return v.pipe(
    text,
    v.transform((value) => nameOfText(texts, value)),
  )
}

/** Like `enumByText`, but an unknown text makes the whole reply invalid. */
export function enumByKnownText<const Name extends string>(texts: Readonly<Record<Name, string>>): Field<Name | null> {
  return v.pipe(
    text,
    v.check(
      (value) => value === null || nameOfText(texts, value) !== null,
      ({ input }) => `Unknown enum value: ${input}`,
    ),
    v.transform((value) => nameOfText(texts, value)),
  )
}

/** An invalid date makes the whole reply invalid. */
export const serverDate: Field<ServerDate | null> = v.pipe(
  text,
  v.check((value) => value === null || parseServerDate(value) !== undefined, 'not a date'),
  v.transform(toDate),
)
export const serverMoment: Field<Moment | null> = v.pipe(
  serverDate,
  v.transform((value) => value && momentOf(value)),
)
export const deviceMoment: Field<Moment | null> = v.pipe(
  serverMoment,
  v.transform((value) => value && { ...value, clock: 'device' as const }),
)
/** An invalid date becomes null. */
export const lenientDate: Field<ServerDate | null> = v.pipe(text, v.transform(toDate))
export const thaiDate: Field<ServerDate | null> = v.pipe(serverDate, v.transform(toThaiTime))
export const lenientThaiDate: Field<ServerDate | null> = v.pipe(lenientDate, v.transform(toThaiTime))
export const deviceDate: Field<ServerDate | null> = v.pipe(
  serverDate,
  v.transform((value) => value && inDeviceTime(value)),
)

function findName<const Name extends string>(names: readonly Name[], value: string | null | undefined): Name | null {
  return names.find((name) => name.toLowerCase() === value?.toLowerCase()) ?? null
}

function keysOf(field: Field): readonly string[] | undefined {
  return v.getMetadata(field).keys as readonly string[] | undefined
}

function nameOfText<Name extends string>(texts: Readonly<Record<Name, string>>, value: string | null): Name | null {
  return (Object.keys(texts) as Name[]).find((name) => texts[name] === value) ?? null
}

function isPresent(value: unknown): boolean {
  return value !== null && value !== undefined
}

function toDate(value: string | null): ServerDate | null {
  return value === null ? null : (parseServerDate(value) ?? null)
}

function toThaiTime(date: ServerDate | null): ServerDate | null {
  return date && inThaiTime(date)
}
