import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import type { LocalFile } from '../../../platform/file_upload'
import { userRepository } from '../../../session/user_repository'
import { ProfileImageBloc, ProfileImageChanged } from './profile_image_bloc'

const sandbox = useSandbox()
const picked = { uri: 'data:image/jpeg;base64,/9j/', name: 'photo.jpeg' }

const change = (photo: LocalFile | null) =>
  stateAfter(
    new ProfileImageBloc(),
    new ProfileImageChanged({ photo }),
    ({ status }) => status !== 'submissionInProgress',
  )

beforeEach(() => signInAs('member@velmor.example'))

test('replaces the photo, and deletes it', async () => {
  sandbox.addFaults({ path: '/api/users/profile', method: 'PATCH', loseResponse: true, times: 1 })
  expect((await change(picked)).status).toBe('submissionSuccess')
  expect(userRepository.profileImage).toMatch(/photo\.jpeg\?t=/)
  expect((await change(null)).status).toBe('submissionSuccess')
  expect(userRepository.profileImage).toBeNull()
  expect(sandbox.requests('/api/users/profile').at(-1)?.body).toEqual({
    memberId: 1001,
    profileId: 2001,
    profileImage: null,
  })
})

test.each([
  ['the server rejects the new one', { status: 'error', message: 'Too large' }, 'Too large'],
  ['the response contains no photo', { status: 'success' }, ''],
])('keeps the old photo if %s', async (_, body, errorMessage) => {
  sandbox.addFaults({ path: '/api/users/profiles/upload', body })
  const before = userRepository.profileImage
  expect(await change(picked)).toEqual({ status: 'submissionFailure', errorMessage })
  expect(userRepository.profileImage).toBe(before)
  expect(sandbox.requests('/api/users/profile').map(({ method }) => method)).toEqual(['POST'])
})
