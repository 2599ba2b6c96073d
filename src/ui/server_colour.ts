/** A colour as servers send it, a whole number of alpha, red, green and blue: "0xFF0B6E69" or "4278939241". */
export function serverColour(value: string | number | null | undefined, otherwise: string): string {
  if (!/^(0x[\da-f]+|-?\d+)$/i.test(String(value))) return otherwise
  const argb = (Number(value) >>> 0).toString(16).padStart(8, '0')
  return `#${argb.slice(2)}${argb.slice(0, 2)}`
}
