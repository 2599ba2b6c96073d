import { toQR } from 'toqr'

/** The dark dots of a QR code as the path of a drawing, and how many of them stand side by side. */
export function qrCodeOf(text: string): { readonly path: string; readonly size: number } {
  const dots = toQR(text)
  const size = Math.sqrt(dots.length)
  const drawn = Array.from(dots, (dot, index) => (dot ? `M${index % size} ${Math.floor(index / size)}h1v1h-1z` : ''))
  return { path: drawn.join(''), size }
}
