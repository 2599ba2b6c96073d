import type { Field } from './fields'
import { readBody } from './reply'

/** Keys of the reply and their names in the model, such as `{ EN: 'en' }`. */
type Names = Readonly<Record<string, string>>

const languages: Names = { EN: 'en', TH: 'th', zh_HK: 'hk', 'zh-HK': 'hk' }

/**
 * For tests: returns the values of `reply` that are missing in the model. Example of a result: `['card.bank']`.
 *
 *   expect(missingFields(partner, { name: 'Lab', logo_url: 'https://…' })).toEqual([])
 */
export function missingFields(field: Field, reply: unknown, names: Names = {}): string[] {
  return findMissing(readBody(field)(reply), reply, { ...languages, ...names }, [])
}

function findMissing(parsed: unknown, sent: unknown, names: Names, path: readonly string[]): string[] {
  if (typeof sent === 'object' && sent !== null && typeof parsed === 'object' && parsed !== null) {
    return Object.entries(sent).flatMap(([key, value]) =>
      findMissing(parsedValue(parsed, key, names), value, names, [...path, key]),
    )
  }
  if (sent === '') return []
  const isPresent = typeof sent === 'string' ? parsed !== null && parsed !== undefined : parsed === sent
  return isPresent ? [] : [path.join('.')]
}

function parsedValue(parsed: object, key: string, names: Names): unknown {
  if (parsed instanceof Map) return parsed.get(key)
  const camelCase = key.toLowerCase().replace(/_(.)/g, (_, letter) => letter.toUpperCase())
  const name = [names[key], key, camelCase].find((candidate) => candidate !== undefined && candidate in parsed)
  return name === undefined ? undefined : parsed[name as keyof typeof parsed]
}
