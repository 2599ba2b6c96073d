import { CameraView } from 'expo-camera'
import { File } from 'expo-file-system'
import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react'
import { StyleSheet } from 'react-native'
import { wait } from '../core/wait'
import { useCameraAccess } from './camera_access'
import type { LocalFile } from './file_upload'
import { makeJpeg } from './make_jpeg'
import type { PhotoPart, PhotoSize } from './photo_size'

export interface Shutter {
  /** Takes a photo. `partOf` returns the part to keep. */
  take(partOf: (photo: PhotoSize) => PhotoPart): Promise<LocalFile>
}

export interface PhotoCameraProps {
  readonly ref: Ref<Shutter>
  readonly isPaused: boolean
  readonly onReady: () => void
  readonly whenStarting: ReactNode
  readonly whenRefused: (requestAccess: () => void) => ReactNode
  readonly whenFailed: ReactNode
}

/** The camera image fills the parent view, so its edges can be cut off. */
export function PhotoCamera({ ref, isPaused, onReady, whenStarting, whenRefused, whenFailed }: PhotoCameraProps) {
  const access = useCameraAccess()
  const camera = useRef<CameraView>(null)
  const wasPaused = useRef(false)
  const [status, setStatus] = useState<'starting' | 'ready' | 'failed'>('starting')

  useEffect(() => {
    if (isPaused) void camera.current?.pausePreview()
    else if (wasPaused.current) void camera.current?.resumePreview()
    wasPaused.current = isPaused
  }, [isPaused])

  useImperativeHandle(ref, () => ({
    async take(partOf) {
      const shoot = () => camera.current?.takePictureAsync({ pictureRef: true })
      // The first photo can fail if the camera is not ready yet.
      const photo = await shoot()?.catch(() => wait(500).then(shoot))
      if (!photo) throw new Error('there is no camera')
      const { width, height } = photo
      const jpeg = await makeJpeg({ source: photo, ...uprightPart({ width, height }, partOf) })
      photo.release()
      return jpeg
    },
  }))

  if (!access) return null
  if (!access.isGranted) return whenRefused(access.request)
  if (status === 'failed') return whenFailed
  return (
    <>
      <CameraView
        ref={camera}
        facing="back"
        onCameraReady={() => {
          setStatus('ready')
          onReady()
        }}
        onMountError={() => setStatus('failed')}
        style={StyleSheet.absoluteFill}
      />
      {status === 'starting' && whenStarting}
    </>
  )
}

export function discardPhoto({ uri }: LocalFile): void {
  const file = new File(uri)
  if (file.exists) file.delete()
}

function uprightPart({ width, height }: PhotoSize, partOf: (photo: PhotoSize) => PhotoPart): PhotoPart {
  if (height >= width) return partOf({ width, height })
  const part = partOf({ width: height, height: width })
  // The phone may have been turned to either side, so both sides get the smaller margin.
  const marginOnBothSides = Math.min(part.originY, width - part.originY - part.height)
  return { originX: marginOnBothSides, originY: part.originX, width: width - 2 * marginOnBothSides, height: part.width }
}
