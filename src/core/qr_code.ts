import qrcode from 'qrcode-generator'

// By default the library drops the upper byte of each character, which garbles Thai and Chinese.
qrcode.stringToBytes = (text) => [...new TextEncoder().encode(text)]

/** Returns the dark modules of a QR code as an SVG path, one unit per module, and the number of modules per side. */
export function qrCodeOf(text: string): { readonly path: string; readonly size: number } {
  // M is readable with 15 % of the code damaged, such as by reflections on the phone's screen.
  const code = qrcode(0, 'M')
  code.addData(text)
  code.make()
  const size = code.getModuleCount()
  const places = Array.from({ length: size }, (_, place) => place)
  const modules = places.flatMap((y) => places.map((x) => (code.isDark(y, x) ? `M${x} ${y}h1v1h-1z` : '')))
  return { path: modules.join(''), size }
}
