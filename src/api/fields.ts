import * as v from 'valibot'
import { inDeviceTime, inThaiTime, type Moment, parseServerDate, type ServerDate } from '../core/server_date'

/*
 * The words in which the replies of the servers are described. A key that is missing or null reads as null,
 * or as the default that is named; a value of another JSON type fails the whole reply; unknown keys are
 * ignored.
 *
 *   export const partner = model({
 *     name: text,
 *     visits: withDefault(int, 0),
 *     tags: listOf(text),
 *     logoUrl: fromKey('logo_url', text),
 *   })
 *   export type Partner = Infer<typeof partner>
 */

/** Describes one value of a reply and the type as which the app sees it. */
export type Field<T = unknown> = v.GenericSchema<unknown, T>
/** What a model holds when it is there. */
export type Infer<F extends Field> = NonNullable<v.InferOutput<F>>

/** To JavaScript a list is an object, too; here it is not. */
const jsonObject = v.custom<Record<string, unknown>>(
  (value) => typeof value === 'object' && value !== null && !Array.isArray(value),
  'not an object',
)

export const text: Field<string | null> = v.nullish(v.string(), null)
/** A number without a fraction. */
export const int: Field<number | null> = v.nullish(v.pipe(v.number(), v.integer('not a whole number')), null)
export const num: Field<number | null> = v.nullish(v.number(), null)
export const bool: Field<boolean | null> = v.nullish(v.boolean(), null)
/** Any JSON value, as it came. */
export const anything: Field<unknown> = v.nullish(v.unknown(), null)
/** A JSON object, as it came. */
export const anyObject: Field<Readonly<Record<string, unknown>> | null> = v.nullish(jsonObject, null)
/** A value that nobody needs, whatever it is. */
export const nothing = always(null)

/** This value, whatever the reply holds. */
export function always<const T>(value: T): Field<T> {
  return v.pipe(
    v.unknown(),
    v.transform(() => value),
  )
}

/** A reply without this value can't be used. */
export function required<T>(field: Field<T>): Field<NonNullable<T>> {
  return v.pipe(
    v.unknown(),
    v.check(isPresent, 'a required value is missing'),
    field,
    v.check(isPresent, 'a required value is missing'),
    v.transform((value) => value as NonNullable<T>),
  )
}

/** What the field reads as when the reply holds nothing. */
export function withDefault<T>(field: Field<T>, value: NonNullable<T>): Field<NonNullable<T>> {
  return v.pipe(
    field,
    v.transform((found) => found ?? value),
  )
}

/** Null for a missing list or map, where that means something else than an empty one. */
export function orNull<T>(field: Field<T>): Field<T | null> {
  return v.nullish(field, null)
}

/** A JSON object with these keys. */
export function model<Fields extends Record<string, Field>>(
  fields: Fields,
): Field<{ readonly [Name in keyof Fields]: v.InferOutput<Fields[Name]> } | null> {
  const keysByName = Object.entries(fields).map(([name, field]) => [name, keysOf(field) ?? [name]] as const)
  const byName = (found: Record<string, unknown>) =>
    Object.fromEntries(keysByName.map(([name, keys]) => [name, keys.map((key) => found[key]).find(isPresent)]))
  return v.nullish(v.pipe(jsonObject, v.transform(byName), v.object(fields)), null)
}

/** For a field of a model that the server calls otherwise. Of several keys, the first that holds something counts. */
export function fromKey<T>(keys: string | readonly string[], field: Field<T>): Field<T> {
  return v.pipe(field, v.metadata({ keys: [keys].flat() }))
}

/** Elements in order; a missing list is empty. */
export function listOf<T>(element: Field<T>): Field<readonly NonNullable<T>[]> {
  return v.nullish(v.array(required(element)), () => [])
}

/** Values under keys that the server chooses, in its order; a missing map is empty. */
export function mapOf<T>(value: Field<T>): Field<ReadonlyMap<string, NonNullable<T>>> {
  return v.pipe(
    v.nullish(v.pipe(jsonObject, v.record(v.string(), required(value))), {}),
    v.transform((found) => new Map(Object.entries(found))),
  )
}

/** One of these names, in any letter case; another text reads as null. */
export function enumByName<const Name extends string>(names: readonly Name[]): Field<Name | null> {
  return v.pipe(
    text,
    v.transform((found) => memberByName(names, found)),
  )
}

/** The name that stands for exactly this text; another text reads as null. */
export function enumByText<const Name extends string>(texts: Readonly<Record<Name, string>>): Field<Name | null> {
  return v.pipe(
    text,
    v.transform((found) => nameOfText(texts, found)),
  )
}

/** As `enumByText`, but an unknown text fails the reply. */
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

/** A date in the zone that it names; a text that is no date fails the reply. */
export const serverDate: Field<ServerDate | null> = v.pipe(
  text,
  v.check((found) => found === null || parseServerDate(found) !== undefined, 'not a date'),
  v.transform(toDate),
)
/** A point in time, to compare with now. A day without a time begins where the operator's servers count it: in UTC. */
export const serverMoment: Field<Moment | null> = v.pipe(serverDate, v.transform(toMoment))
/** The same, shown as the clock of this phone has it. */
export const deviceMoment: Field<Moment | null> = v.pipe(
  serverMoment,
  v.transform((found) => found && { ...found, clock: 'device' as const }),
)
/** A date; a text that is none reads as null. */
export const lenientDate: Field<ServerDate | null> = v.pipe(text, v.transform(toDate))
/** A moment that is shown as the clocks of Thailand have it, on every phone. */
export const thaiDate: Field<ServerDate | null> = v.pipe(serverDate, v.transform(toThaiTime))
export const lenientThaiDate: Field<ServerDate | null> = v.pipe(lenientDate, v.transform(toThaiTime))
/** A moment that is shown as the clock of this phone has it. */
export const deviceDate: Field<ServerDate | null> = v.pipe(
  serverDate,
  v.transform((found) => found && inDeviceTime(found)),
)

/** The name that equals the text when letter case is ignored. */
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
