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
  /** Photographs a part of what the camera sees: `partOf` is told how large that is, and answers which part is wanted. */
  take(partOf: (photo: PhotoSize) => PhotoPart): Promise<LocalFile>
}

export interface PhotoCameraProps {
  readonly ref: Ref<Shutter>
  /** The last picture stands still, and the camera is free for others. */
  readonly isPaused: boolean
  /** Photos can be taken from now on. */
  readonly onReady: () => void
  /** Stand in place of the camera's picture: until it is there, when the user has not allowed it, and when there is none. */
  readonly whenStarting: ReactNode
  readonly whenRefused: (allow: () => void) => ReactNode
  readonly whenFailed: ReactNode
}

/** What the camera at the back sees. It fills its place; what does not fit is cut off on both sides. */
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
      // Just after a pause, the camera may still be on its way back.
      const photo = await shoot()?.catch(() => wait(500).then(shoot))
      if (!photo) throw new Error('there is no camera')
      const { width, height } = photo
      const jpeg = await makeJpeg({ source: photo, ...uprightPart({ width, height }, partOf) })
      photo.release()
      return jpeg
    },
  }))

  if (!access) return null
  if (!access.isGranted) return whenRefused(access.allow)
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

/** The phone needs the room. */
export function discardPhoto({ uri }: LocalFile): void {
  const file = new File(uri)
  if (file.exists) file.delete()
}

/**
 * The app stands upright also while the phone lies on its side, and then the photo is wider than high. Nobody tells on
 * which side, so that both places count where the part can be.
 */
function uprightPart({ width, height }: PhotoSize, partOf: (photo: PhotoSize) => PhotoPart): PhotoPart {
  if (height >= width) return partOf({ width, height })
  const part = partOf({ width: height, height: width })
  const originX = Math.min(part.originY, width - part.originY - part.height)
  return { originX, originY: part.originX, width: width - 2 * originX, height: part.width }
}
