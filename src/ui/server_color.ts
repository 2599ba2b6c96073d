/** Converts a color from the server, such as "0xFF0B6E69" (ARGB), to "#RRGGBBAA". */
export function serverColor(value: string | number | null | undefined, fallback: string): string {
  if (!/^(0x[\da-f]+|-?\d+)$/i.test(String(value))) return fallback
  const argb = (Number(value) >>> 0).toString(16).padStart(8, '0')
  return `#${argb.slice(2)}${argb.slice(0, 2)}`
}

/** Mixes a transparent color with white. Returns "#RRGGBB". */
export function colorOnWhite(value: number | null, fallback: string): string {
  const [red = 0, green = 0, blue = 0, alpha = 0xff] = (serverColor(value, fallback).match(/[\da-f]{2}/gi) ?? []).map(
    (part) => Number.parseInt(part, 16),
  )
  const mixed = [red, green, blue].map((part) => Math.round(0xff + ((part - 0xff) * alpha) / 0xff))
  return `#${mixed.map((part) => part.toString(16).padStart(2, '0')).join('')}`
}
