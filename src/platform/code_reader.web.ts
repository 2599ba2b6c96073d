import { Asset } from 'expo-asset'

/** By default, the code reader downloads its WebAssembly file from a public CDN. Use the file in the app instead. */
export function prepareCodeReader(): void {
  const wasmUrl = Asset.fromModule(require('zxing-wasm/reader/zxing_reader.wasm')).uri
  // A static import would slow down the start of the app.
  void import('barcode-detector').then((reader) => reader.setZXingModuleOverrides({ locateFile: () => wasmUrl }))
}
