import { stateAfter, useSandbox } from '../../../sandbox/test_helpers'
import { AuthenticationRepository } from '../../authentication/authentication_repository'
import { startMemberSession } from '../../authentication/member_session'
import type { EventOf } from '../../core/bloc'
import { userRepository } from '../../session/user_repository'
import { AccountSwitched, ConfirmEmailBloc, Verified } from './confirm_email/confirm_email_bloc'
import { ResendEmail, TimerStart, VerifyAccountBloc } from './verify_account/verify_account_bloc'

const sandbox = useSandbox()
const email = 'unverified@velmor.example'
const resend = '/api/users/resend-verification-email'

beforeEach(() => userRepository.endSession())

async function mailedLink(): Promise<string> {
  const bloc = new VerifyAccountBloc()
  bloc.add(new ResendEmail({ email: 'TooEarly@velmor.example' }))
  await stateAfter(bloc, new TimerStart(), ({ resendConfirmDelay }) => resendConfirmDelay === 0)
  await stateAfter(bloc, new ResendEmail({ email: 'Unverified@Velmor.example' }), ({ status }) => status === 'success')
  expect(bloc.state).toMatchObject({ status: 'initial', resendConfirmDelay: 30 })
  bloc.close()
  expect(sandbox.requests(resend)).toMatchObject([{ body: { email } }])
  return sandbox.outbox()[0]?.link ?? ''
}

const outcomeOf = (bloc: ConfirmEmailBloc, event: EventOf<ConfirmEmailBloc>) =>
  stateAfter(bloc, event, ({ status }) => status !== 'initial')

test('allows another attempt immediately if the email could not be sent', async () => {
  const bloc = new VerifyAccountBloc()
  await stateAfter(bloc, new TimerStart(), ({ resendConfirmDelay }) => resendConfirmDelay === 0)
  sandbox.addFaults({ path: resend, body: { status: 'error', message: 'Not now' }, times: 1 })
  const failed = await stateAfter(bloc, new ResendEmail({ email }), ({ status }) => status === 'failure')
  expect(failed).toMatchObject({ errorMessage: 'Not now', resendConfirmDelay: 0 })
  sandbox.addFaults({ path: resend, drop: true, times: 1 })
  await stateAfter(bloc, new ResendEmail({ email }), ({ status }) => status === 'failure')
  expect(bloc.state.errorMessage).toBeNull()
  await stateAfter(bloc, new ResendEmail({ email }), ({ status }) => status === 'success')
  bloc.close()
})

test('signs in with the link after a retry if the connection was lost halfway', async () => {
  const verified = new Verified({ uri: await mailedLink() })
  const bloc = new ConfirmEmailBloc()
  sandbox.addFaults({ path: '/api/users/account', drop: true, times: 1 })
  expect(await outcomeOf(bloc, verified)).toMatchObject({ status: 'failure', errorMessage: null })
  expect(userRepository.getToken()).toBeNull()
  expect(await outcomeOf(bloc, verified)).toMatchObject({ status: 'success' })
  expect(userRepository).toMatchObject({ username: email, profileId: null })
})

test('asks before switching accounts, and keeps the session if the link is invalid or was used before', async () => {
  const link = await mailedLink()
  const { data } = await new AuthenticationRepository().logInWithEmail('member@velmor.example', 'velmor123')
  await startMemberSession({ token: null, ...data[0] })

  const bloc = new ConfirmEmailBloc()
  expect(await outcomeOf(bloc, new Verified({ uri: link }))).toMatchObject({
    status: 'otherAccount',
    otherAccount: email,
  })
  for (const uri of [link, 'https://velmor.example/verify-account/', 'no link']) {
    expect(await outcomeOf(new ConfirmEmailBloc(), new Verified({ uri }))).toMatchObject({ status: 'failure' })
  }
  expect(userRepository.username).toBe('member@velmor.example')
  expect(await outcomeOf(bloc, new AccountSwitched())).toMatchObject({ status: 'success' })
  expect(userRepository.username).toBe(email)
})
