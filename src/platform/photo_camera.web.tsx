import { useEffect, useImperativeHandle, useRef, useState } from 'react'
import type { LocalFile } from './file_upload'
import type { PhotoCameraProps } from './photo_camera'
import { LONGEST_SIDE, type PhotoPart } from './photo_size'

/** High resolution, so that small text is readable. */
const videoOptions = { facingMode: 'environment', width: { ideal: 4096 }, height: { ideal: 4096 } }

export function PhotoCamera({ ref, isPaused, onReady, whenStarting, whenRefused, whenFailed }: PhotoCameraProps) {
  const video = useRef<HTMLVideoElement>(null)
  const [status, setStatus] = useState<'starting' | 'ready' | 'refused' | 'failed'>('starting')
  const hasPicture = status === 'starting' || status === 'ready'

  useEffect(() => {
    if (!hasPicture) return
    const start = navigator.mediaDevices.getUserMedia({ video: videoOptions })
    start.then(
      (stream) => {
        if (video.current) video.current.srcObject = stream
      },
      ({ name }: DOMException) => setStatus(name === 'NotAllowedError' ? 'refused' : 'failed'),
    )
    return () => void start.then(stop, () => {})
  }, [hasPicture])

  useEffect(() => {
    // `play` fails while the camera is starting. `autoPlay` starts the video later.
    if (isPaused) video.current?.pause()
    else video.current?.play().catch(() => {})
  }, [isPaused])

  useImperativeHandle(ref, () => ({
    async take(partOf) {
      const picture = video.current
      if (!picture?.videoWidth) throw new Error('there is no camera')
      const [width, height] = [picture.videoWidth, picture.videoHeight]
      return draw(picture, partOf({ width, height }))
    },
  }))

  if (status === 'refused') return whenRefused(() => setStatus('starting'))
  if (status === 'failed') return whenFailed
  return (
    <>
      <video
        ref={video}
        autoPlay
        playsInline
        muted
        onPlaying={() => {
          setStatus('ready')
          onReady()
        }}
        style={{ position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' }}
      />
      {status === 'starting' && whenStarting}
    </>
  )
}

export const discardPhoto = ({ uri }: LocalFile): void => URL.revokeObjectURL(uri)

function stop(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop()
}

async function draw(picture: HTMLVideoElement, { originX, originY, width, height }: PhotoPart): Promise<LocalFile> {
  const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  canvas
    .getContext('2d', { alpha: false })
    ?.drawImage(picture, originX, originY, width, height, 0, 0, canvas.width, canvas.height)
  const jpeg = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.85))
  if (!jpeg) throw new Error('the photo is empty')
  return { uri: URL.createObjectURL(jpeg), name: 'photo.jpeg' }
}
