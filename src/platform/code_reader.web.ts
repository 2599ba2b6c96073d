import { Asset } from 'expo-asset'

/** Else the browser's reader would fetch its core from a public address. */
export function prepareCodeReader(): void {
  const core = Asset.fromModule(require('zxing-wasm/reader/zxing_reader.wasm')).uri
  // The camera loads the reader on demand, too: an import by name would bring it into the start.
  void import('barcode-detector').then((reader) => reader.setZXingModuleOverrides({ locateFile: () => core }))
}
