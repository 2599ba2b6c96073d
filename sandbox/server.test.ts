import { useSandbox } from './for_tests'

const sandbox = useSandbox()

test('signs in', async () => {
  const reply = await fetch(`${sandbox.url}/api/users/sign-in`, {
    method: 'POST',
    body: JSON.stringify({ username: 'member@velmor.example', password: 'velmor123', appName: 'dna' }),
  })
  expect(await reply.json()).toMatchObject({ status: 'success', data: [{ memberId: 1001 }] })
})
