import { useSandbox } from '../../sandbox/test_helpers'
import { signInAs } from '../../sandbox/test_users'
import { AccountRepository } from '../api/accounts/account_repository'
import { userRepository } from '../session/user_repository'
import { loadCurrentProfile, setCurrentProfile } from './current_profile'

const sandbox = useSandbox()

test.each([
  ['admin', true],
  ['member', false],
  [5, false],
])('for the role %s, sets isAdmin to %s', async (role, isAdmin) => {
  await signInAs('member@velmor.example')
  await userRepository.setIsAdmin(!isAdmin)
  const data = { profileId: userRepository.profileId, role }
  sandbox.addFaults({ path: '/api/users/account/memberProfile', body: { status: 'success', data }, times: 1 })
  await loadCurrentProfile()
  expect(userRepository.isAdmin).toBe(isAdmin)
})

test('accepts a new name, even if the list of profiles has a later date', async () => {
  await signInAs('member@velmor.example')
  const { profileId } = userRepository
  const updatedAt = '2027-01-01T00:00:00Z'
  const later = { moment: Date.parse(updatedAt) + 60_000, clock: 'utc' } as const
  const { data } = await new AccountRepository().getProfiles()
  for (const profile of data) {
    if (profile.profileId === profileId) await setCurrentProfile({ ...profile, updatedAt: later })
  }
  const renamed = { profileId, firstName: 'Nat', updatedAt }
  sandbox.addFaults({ path: '/api/users/account/memberProfile', body: { status: 'success', data: renamed }, times: 1 })
  await loadCurrentProfile()
  expect(userRepository.firstName).toBe('Nat')
})

test('shows a new photo immediately, and ignores outdated responses that arrive later', async () => {
  await signInAs('member@velmor.example')
  const { memberId = null, profileId = null } = userRepository
  const before = await fetch(`${sandbox.url}/api/users/account/memberProfile/${profileId}`, {
    headers: { 'x-access-token': userRepository.token ?? '' },
  }).then((reply) => reply.json())

  const profileImage = `${sandbox.url}/cdn/people/new.jpg?size=2`
  await new AccountRepository().updateProfileImage({ memberId, profileId, profileImage })
  await loadCurrentProfile()
  const photo = userRepository.profileImage
  expect(photo).toMatch(/new\.jpg\?size=2&t=\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\.\d{3}Z$/)

  sandbox.addFaults({ path: '/api/users/account/memberProfile', body: before })
  expect(await loadCurrentProfile()).toMatchObject({ firstName: 'Napat' })
  expect(userRepository.profileImage).toBe(photo)

  const release = sandbox.hold('/api/users/account/memberProfile')
  const lateResponse = loadCurrentProfile()
  await userRepository.update({ profileId: 2002 })
  release()
  expect(await lateResponse).toBeNull()
  expect(userRepository.profileId).toBe(2002)
  await loadCurrentProfile()
  expect(userRepository.firstName).toBe('พลอยไพลิน')
})
