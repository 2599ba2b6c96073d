import { Asset } from 'expo-asset'

/**
 * Makes the code reader use the WebAssembly file that is part of the app. By default, the code reader downloads this
 * file from a public CDN.
 */
export function prepareCodeReader(): void {
  const wasmUrl = Asset.fromModule(require('zxing-wasm/reader/zxing_reader.wasm')).uri
  // With a static import, the browser would download the code reader when the app starts.
  void import('barcode-detector').then((reader) => reader.setZXingModuleOverrides({ locateFile: () => wasmUrl }))
}
