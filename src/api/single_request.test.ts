import { useSandbox } from '../../sandbox/for_tests'
import { goOnAsGuest, signInAs } from '../../sandbox/visitors'
import { userRepository } from '../session/user_repository'
import { handOverOpenRequests, SingleRequest } from './single_request'

useSandbox()

const isUnclear = () => new SingleRequest('order', async () => []).isUnclear

async function loseResponse() {
  const request = new SingleRequest('order', async () => [])
  await request.run(() => Promise.reject(new Error('The connection was lost'))).catch(() => {})
}

test('only the profile that has sent a request sees it, also after a sign-out', async () => {
  await signInAs('member@velmor.example')
  const { profileId } = userRepository
  await loseResponse()
  await userRepository.update({ profileId: 2002 })
  expect(isUnclear()).toBe(false)
  await userRepository.endSession()
  expect(isUnclear()).toBe(false)
  await signInAs('nokit@velmor.example')
  expect(isUnclear()).toBe(false)
  await signInAs('member@velmor.example')
  expect([userRepository.profileId, isUnclear()]).toEqual([profileId, true])
})

test('a guest’s requests belong to the account that the guest creates, and to no other', async () => {
  await goOnAsGuest()
  await loseResponse()
  await handOverOpenRequests(1001, 2001)
  expect(isUnclear()).toBe(false)
  await signInAs('nokit@velmor.example')
  expect(isUnclear()).toBe(false)
  await signInAs('member@velmor.example')
  expect(isUnclear()).toBe(true)
})
