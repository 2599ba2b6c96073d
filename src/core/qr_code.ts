import qrcode from 'qrcode-generator'

// By default, the library keeps only the lower byte of each character. Thai and Chinese texts would then be wrong.
qrcode.stringToBytes = (text) => [...new TextEncoder().encode(text)]

/** Returns a QR code as an SVG path in which each square is one unit wide. `size` is the number of squares per side. */
export function qrCodeOf(text: string): { readonly path: string; readonly size: number } {
  // With error correction level M, a scanner can read the code even if a reflection on the screen covers 15 % of it.
  const code = qrcode(0, 'M')
  code.addData(text)
  code.make()
  const size = code.getModuleCount()
  const indexes = Array.from({ length: size }, (_, index) => index)
  const squares = indexes.flatMap((y) => indexes.map((x) => (code.isDark(y, x) ? `M${x} ${y}h1v1h-1z` : '')))
  return { path: squares.join(''), size }
}
