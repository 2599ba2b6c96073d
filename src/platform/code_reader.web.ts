import { setZXingModuleOverrides } from 'barcode-detector'
import { Asset } from 'expo-asset'

/** Else the browser's reader would fetch its core from a public address. */
export function prepareCodeReader(): void {
  const core = Asset.fromModule(require('zxing-wasm/reader/zxing_reader.wasm')).uri
  setZXingModuleOverrides({ locateFile: () => core })
}
