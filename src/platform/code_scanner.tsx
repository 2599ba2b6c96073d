import { type BarcodeType, CameraView } from 'expo-camera'
import { type ReactNode, useRef } from 'react'
import { StyleSheet } from 'react-native'
import { useCameraAccess } from './camera_access'
import { prepareCodeReader } from './code_reader'

prepareCodeReader()

export type CodeFormat = Extract<BarcodeType, 'code128' | 'qr'>

interface CodeScannerProps {
  readonly formats: readonly CodeFormat[]
  /** Called only once, with the first code. */
  readonly onFound: (code: string) => void
  readonly whenRefused: (requestAccess: () => void) => ReactNode
}

export function CodeScanner({ formats, onFound, whenRefused }: CodeScannerProps) {
  const access = useCameraAccess()
  const hasFoundCode = useRef(false)
  if (!access) return null
  if (!access.isGranted) return whenRefused(access.request)
  return (
    <CameraView
      style={StyleSheet.absoluteFill}
      facing="back"
      barcodeScannerSettings={{ barcodeTypes: [...formats] }}
      onBarcodeScanned={({ data }) => {
        if (hasFoundCode.current || !data) return
        hasFoundCode.current = true
        onFound(data)
      }}
    />
  )
}
