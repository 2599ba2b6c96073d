import { ImageManipulator } from 'expo-image-manipulator'
import * as picker from 'expo-image-picker'
import { pickPhoto, restorePhoto } from './photos'

jest.mock('./text_store', () => jest.requireActual('./text_store.node'))
jest.mock('expo-image-picker', () => ({
  requestCameraPermissionsAsync: jest.fn(async () => ({ granted: true })),
  launchCameraAsync: jest.fn(),
  launchImageLibraryAsync: jest.fn(),
  getPendingResultAsync: jest.fn(async () => null),
}))
jest.mock('expo-image-manipulator', () => {
  const rendered = { saveAsync: jest.fn(async () => ({ uri: 'file:///new.jpg' })), release: jest.fn() }
  const photo = { resize: jest.fn(), renderAsync: jest.fn(async () => rendered), release: jest.fn() }
  return { ImageManipulator: { manipulate: jest.fn(() => photo) }, SaveFormat: { JPEG: 'jpeg' } }
})

const camera = jest.mocked(picker.launchCameraAsync)
const taken = { canceled: false, assets: [{ uri: 'file:///IMG.HEIC', width: 3024, height: 4032 }] } as const
const jpeg = { uri: 'file:///new.jpg', name: 'photo.jpeg' }

test('returns a resized JPEG, null if the user cancels, and "refused" without access to the camera', async () => {
  camera.mockResolvedValueOnce(taken as never).mockResolvedValueOnce({ canceled: true, assets: null })
  expect(await pickPhoto('camera', 'comment')).toEqual(jpeg)
  expect(jest.mocked(ImageManipulator.manipulate).mock.results[0]?.value.resize.mock.calls).toEqual([
    [{ height: 2048 }],
  ])
  expect(await pickPhoto('camera', 'comment')).toBeNull()
  jest.mocked(picker.requestCameraPermissionsAsync).mockResolvedValueOnce({ granted: false } as never)
  expect(await pickPhoto('camera', 'comment')).toBe('refused')
  expect(camera).toHaveBeenCalledTimes(2)
})

test('after the system has stopped the app, returns the photo only once and only for the same purpose', async () => {
  camera.mockImplementationOnce(() => new Promise(() => {}))
  void pickPhoto('camera', 'comment 17')
  await new Promise((resolve) => setTimeout(resolve))
  jest.mocked(picker.getPendingResultAsync).mockResolvedValue(taken as never)
  expect(await restorePhoto('profile 2001')).toBeNull()
  expect(await restorePhoto('comment 17')).toEqual(jpeg)
  expect(await restorePhoto('comment 17')).toBeNull()
})
