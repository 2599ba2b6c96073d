import { type BarcodeType, CameraView, useCameraPermissions } from 'expo-camera'
import { type ReactNode, useEffect, useRef } from 'react'
import { StyleSheet } from 'react-native'
import { onAppResumed } from './app_lifecycle'
import { prepareCodeReader } from './code_reader'
import { otherApps } from './other_apps'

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
  const [permission, ask, lookAgain] = useCameraPermissions({ request: true })
  const isFound = useRef(false)
  useEffect(() => onAppResumed(() => void lookAgain()), [lookAgain])

  if (!permission) return null
  // Who has refused twice can change that in the settings alone.
  if (!permission.granted) return whenRefused(() => void (permission.canAskAgain ? ask() : otherApps.openSettings()))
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
