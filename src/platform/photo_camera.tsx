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
  /** Takes a photo and crops it. `partOf` gets the size of the photo, and returns the part to keep. */
  take(partOf: (photo: PhotoSize) => PhotoPart): Promise<LocalFile>
}

export interface PhotoCameraProps {
  readonly ref: Ref<Shutter>
  /** Freezes the preview. On Android, this also releases the camera. */
  readonly isPaused: boolean
  readonly onReady: () => void
  readonly whenStarting: ReactNode
  /** Replaces the preview if the user has refused access. `requestAccess` asks again or opens the settings. */
  readonly whenRefused: (requestAccess: () => void) => ReactNode
  readonly whenFailed: ReactNode
}

/** Shows the image of the back camera. The image fills the parent view, so the edges of the image can be cut off. */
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
      // Directly after `resumePreview`, the camera may not be ready yet. So if the first photo fails, try again.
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

/**
 * Returns the part of the photo to keep. `partOf` expects an upright photo, because the app is always in portrait mode.
 * But if the user holds the phone sideways, the photo is wider than high. The app doesn't know whether the phone was
 * turned to the left or to the right. So it keeps a larger part, which contains the wanted area in both cases.
 */
function uprightPart({ width, height }: PhotoSize, partOf: (photo: PhotoSize) => PhotoPart): PhotoPart {
  if (height >= width) return partOf({ width, height })
  const part = partOf({ width: height, height: width })
  const originX = Math.min(part.originY, width - part.originY - part.height)
  return { originX, originY: part.originX, width: width - 2 * originX, height: part.width }
}
