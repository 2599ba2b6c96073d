import { readFileSync } from 'node:fs'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import { qrCodeOf } from './qr_code'

test.each(['KO-7001-345', `https://velmor.example/c/${'x'.repeat(150)}`, 'กาแฟฟรี 免費咖啡'])(
  'creates a QR code that a scanner reads as %s',
  async (text) => {
    const wasmBinary = readFileSync(require.resolve('zxing-wasm/reader/zxing_reader.wasm')).buffer as ArrayBuffer
    prepareZXingModule({ overrides: { wasmBinary } })
    const { path, size } = qrCodeOf(text)
    const width = size + 8
    const data = new Uint8ClampedArray(4 * width * width).fill(255)
    for (const [, x, y] of path.matchAll(/M(\d+) (\d+)/g)) {
      const pixel = (Number(y) + 4) * width + Number(x) + 4
      data.fill(0, 4 * pixel, 4 * pixel + 3)
    }
    const codes = await readBarcodes({ data, width, height: width, colorSpace: 'srgb' } as ImageData)
    expect(codes).toMatchObject([{ text, ecLevel: 'M' }])
  },
)
