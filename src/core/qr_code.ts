import qrcode from 'qrcode-generator'

// By default, the library can't encode Thai and Chinese characters.
qrcode.stringToBytes = (text) => [...new TextEncoder().encode(text)]

/** Returns the SVG path of a QR code. `size` is the width and height of the path. */
export function qrCodeOf(text: string): { readonly path: string; readonly size: number } {
  // With level M, scanners can read the code even if a reflection hides 15 % of it.
  const code = qrcode(0, 'M')
  code.addData(text)
  code.make()
  const size = code.getModuleCount()
  const indexes = Array.from({ length: size }, (_, index) => index)
  const squares = indexes.flatMap((y) => indexes.map((x) => (code.isDark(y, x) ? `M${x} ${y}h1v1h-1z` : '')))
  return { path: squares.join(''), size }
}
