import { act, render, screen } from '@testing-library/react-native'
import * as camera from 'expo-camera'
import { ImageManipulator } from 'expo-image-manipulator'
import { createRef, type Ref, useImperativeHandle } from 'react'
import { Text } from 'react-native'
import { setDelayFactor } from '../core/wait'
import { PhotoCamera, type Shutter } from './photo_camera'
import type { PhotoSize } from './photo_size'

const device = { takePictureAsync: jest.fn(), pausePreview: jest.fn(), resumePreview: jest.fn() }

jest.mock('expo-camera', () => ({
  useCameraPermissions: jest.fn(() => [{ granted: true }, jest.fn(), jest.fn()]),
  CameraView: jest.fn(),
}))
jest.mock('expo-file-system', () => ({}))
jest.mock('expo-image-manipulator', () => {
  const rendered = { saveAsync: jest.fn(async () => ({ uri: 'file:///new.jpg' })), release: jest.fn() }
  const photo = { crop: jest.fn(), resize: jest.fn(), renderAsync: jest.fn(async () => rendered), release: jest.fn() }
  return { ImageManipulator: { manipulate: jest.fn(() => photo) }, SaveFormat: { JPEG: 'jpeg' } }
})

const photoOf = (size: PhotoSize) => ({ ...size, release: jest.fn() })
const crops = () => jest.mocked(ImageManipulator.manipulate).mock.results.at(-1)?.value.crop.mock.calls.flat()
const partOf = ({ width, height }: PhotoSize) => ({
  originX: 0,
  originY: height / 10,
  width,
  height: (height * 4) / 10,
})

const shutter = createRef<Shutter>()
const onReady = jest.fn()
const view = (isPaused = false) => (
  <PhotoCamera
    ref={shutter}
    isPaused={isPaused}
    onReady={onReady}
    whenStarting={<Text>starting</Text>}
    whenRefused={() => <Text>refused</Text>}
    whenFailed={<Text>failed</Text>}
  />
)

beforeEach(() => {
  jest.clearAllMocks()
  setDelayFactor(0)
  jest.mocked(camera.CameraView as unknown as (properties: object) => null).mockImplementation((properties) => {
    const { ref } = properties as { ref: Ref<typeof device> }
    useImperativeHandle(ref, () => device)
    return null
  })
})

const properties = () => jest.mocked(camera.CameraView).mock.lastCall?.[0] as camera.CameraViewProps

test('retries a failed photo, crops it and frees its memory', async () => {
  render(view())
  expect(screen.getByText('starting')).toBeTruthy()
  act(() => properties().onCameraReady?.())
  expect(onReady).toHaveBeenCalledTimes(1)
  expect(screen.queryByText('starting')).toBeNull()

  const photo = photoOf({ width: 3000, height: 4000 })
  device.takePictureAsync.mockRejectedValueOnce(new Error('not bound')).mockResolvedValueOnce(photo)
  expect(await shutter.current?.take(partOf)).toMatchObject({ uri: 'file:///new.jpg' })
  expect(crops()).toEqual([{ originX: 0, originY: 400, width: 3000, height: 1600 }])
  expect(photo.release).toHaveBeenCalled()
})

test('crops a photo taken sideways so that it contains the part, whichever way the phone was turned', async () => {
  render(view())
  device.takePictureAsync.mockResolvedValueOnce(photoOf({ width: 4000, height: 3000 }))
  await shutter.current?.take(partOf)
  expect(crops()).toEqual([{ originX: 400, originY: 0, width: 3200, height: 3000 }])
})

test('pauses and resumes the preview, and shows `whenFailed` if the camera fails', () => {
  const { rerender } = render(view())
  expect(device.resumePreview).not.toHaveBeenCalled()
  rerender(view(true))
  expect(device.pausePreview).toHaveBeenCalledTimes(1)
  rerender(view())
  expect(device.resumePreview).toHaveBeenCalledTimes(1)
  act(() => properties().onMountError?.({ message: 'in use' }))
  expect(screen.getByText('failed')).toBeTruthy()
})

test('shows `whenRefused` if the user has refused access to the camera', () => {
  jest.mocked(camera.useCameraPermissions).mockReturnValueOnce([{ granted: false }, jest.fn(), jest.fn()] as never)
  render(view())
  expect(screen.getByText('refused')).toBeTruthy()
})
