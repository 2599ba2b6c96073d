import type { Field } from './fields'
import { readBody } from './reply'

/** Maps keys of a reply to fields of the model: `{ EN: 'en' }`. Not needed for keys such as `logo_url`. */
type Names = Readonly<Record<string, string>>

const languages: Names = { EN: 'en', TH: 'th', zh_HK: 'hk', 'zh-HK': 'hk' }

/**
 * For tests: returns the paths of values in the reply that are missing after parsing, such as `card.bank`. Booleans in
 * the reply need other values than their defaults. Otherwise the function can't detect that they are missing.
 *
 *   expect(missingFields(partner, { name: 'Lab', logo_url: 'https://…' })).toEqual([])
 */
export function missingFields(field: Field, reply: unknown, names: Names = {}): string[] {
  return lostIn(readBody(field)(reply), reply, { ...languages, ...names }, [])
}

function lostIn(read: unknown, sent: unknown, names: Names, path: readonly string[]): string[] {
  if (typeof sent === 'object' && sent !== null && typeof read === 'object' && read !== null) {
    return Object.entries(sent).flatMap(([key, value]) => lostIn(find(read, key, names), value, names, [...path, key]))
  }
  const isPresent = typeof sent === 'string' ? read !== null && read !== undefined : read === sent
  return isPresent ? [] : [path.join('.')]
}

function find(read: object, key: string, names: Names): unknown {
  if (read instanceof Map) return read.get(key)
  const camelCase = key.toLowerCase().replace(/_(.)/g, (_, letter) => letter.toUpperCase())
  const name = [names[key], key, camelCase].find((candidate) => candidate !== undefined && candidate in read)
  return name === undefined ? undefined : read[name as keyof typeof read]
}
