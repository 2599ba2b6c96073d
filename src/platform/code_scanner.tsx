import { type BarcodeType, CameraView } from 'expo-camera'
import { type ReactNode, useRef } from 'react'
import { StyleSheet } from 'react-native'
import { useCameraAccess } from './camera_access'
import { prepareCodeReader } from './code_reader'

prepareCodeReader()

export type CodeFormat = Extract<BarcodeType, 'code128' | 'qr'>

interface CodeScannerProps {
  readonly formats: readonly CodeFormat[]
  /** Told of one code, the first that could be read. */
  readonly onFound: (code: string) => void
  /** Stands in place of the camera's picture when the user has not allowed it. */
  readonly whenRefused: (allow: () => void) => ReactNode
}

/** What the camera sees, as large as its place. */
export function CodeScanner({ formats, onFound, whenRefused }: CodeScannerProps) {
  const access = useCameraAccess()
  const isFound = useRef(false)
  if (!access) return null
  if (!access.isGranted) return whenRefused(access.allow)
  return (
    <CameraView
      style={StyleSheet.absoluteFill}
      facing="back"
      barcodeScannerSettings={{ barcodeTypes: [...formats] }}
      // A camera reports the same code many times a second.
      onBarcodeScanned={({ data }) => {
        if (isFound.current || !data) return
        isFound.current = true
        onFound(data)
      }}
    />
  )
}
