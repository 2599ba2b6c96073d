import { Asset } from 'expo-asset'

/** Makes the code reader use the bundled WebAssembly file. By default, it downloads the file from a public CDN. */
export function prepareCodeReader(): void {
  const wasmUrl = Asset.fromModule(require('zxing-wasm/reader/zxing_reader.wasm')).uri
  // A static import would add the code reader to the files that load at the start of the app.
  void import('barcode-detector').then((reader) => reader.setZXingModuleOverrides({ locateFile: () => wasmUrl }))
}
