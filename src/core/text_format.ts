/** Changes "sILVER" to "Silver". */
export function toCapitalized(text: string): string {
  return text.slice(0, 1).toUpperCase() + text.slice(1).toLowerCase()
}

/** Changes only the first letter, so that a name such as "mcDonald" becomes "McDonald". */
export function capitalize(text: string): string {
  return text.slice(0, 1).toUpperCase() + text.slice(1)
}

/** Replaces "$name" in the text with `values.name`. */
export function mapVarToString(text: string, values: Readonly<Record<string, string>>): string {
  return Object.entries(values).reduce((filled, [name, value]) => filled.replaceAll(`$${name}`, () => value), text)
}

export function fullNameOf(firstName: string | null | undefined, lastName: string | null | undefined): string {
  const names = [firstName, lastName].flatMap((name) => name || [])
  const isChinese = names.every((name) => /^[\u3400-\u9fff]+$/.test(name))
  return isChinese ? names.reverse().join('') : names.join(' ')
}
