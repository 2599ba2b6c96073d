import { stateAfter, useSandbox } from '../../../sandbox/test_helpers'
import { AuthenticationRepository } from '../../authentication/authentication_repository'
import { startMemberSession } from '../../authentication/member_session'
import type { Bloc, EventOf } from '../../core/bloc'
import type { FormStatus } from '../../ui/inputs/input'
import {
  ChangePasswordBloc,
  ChangePasswordSubmitted,
  SettingConfirmPasswordChanged,
  SettingNewPasswordChanged,
} from './change_password/change_password_bloc'
import {
  CurrentPasswordBloc,
  CurrentPasswordChanged,
  CurrentPasswordSubmitted,
} from './change_password/current_password_bloc'
import { EmailChanged, ForgotPasswordBloc, ForgotPasswordSubmitted } from './forgot_password/forgot_password_bloc'
import {
  accountInResetToken,
  ConfirmNewPasswordChanged,
  NewPasswordChanged,
  ResetPasswordBloc,
  ResetPasswordSubmitted,
} from './reset_password/reset_password_bloc'

const sandbox = useSandbox()
const email = 'member@velmor.example'

function outcomeOf<State extends { readonly status: FormStatus }, Controller>(
  bloc: Bloc<State> & Controller,
  ...events: EventOf<Controller>[]
) {
  const submit = events.pop() as EventOf<Controller>
  for (const event of events) bloc.add(event)
  return stateAfter(bloc, submit, ({ status }) => status !== 'pure' && status !== 'submissionInProgress')
}

const signIn = (password: string) => new AuthenticationRepository().logInWithEmail(email, password)

test('resets a forgotten password with the link from the email', async () => {
  const forgotten = new ForgotPasswordBloc()
  expect(await outcomeOf(forgotten, new ForgotPasswordSubmitted())).toMatchObject({ status: 'invalid' })
  expect(
    await outcomeOf(forgotten, new EmailChanged({ email: 'unknown@velmor.example' }), new ForgotPasswordSubmitted()),
  ).toMatchObject({
    status: 'submissionFailure',
    errorMessage: 'There is no account with this email.',
  })
  await outcomeOf(forgotten, new EmailChanged({ email }), new ForgotPasswordSubmitted())
  expect(forgotten.state).toMatchObject({ status: 'submissionSuccess', errorMessage: '' })

  const token = sandbox.outbox()[0]?.link.split('/').at(-1) ?? ''
  expect(accountInResetToken(token)).toBe(email)
  const reset = new ResetPasswordBloc()
  const submitted = new ResetPasswordSubmitted({ token })
  await outcomeOf(
    reset,
    new ConfirmNewPasswordChanged({ password: 'secret7' }),
    new NewPasswordChanged({ password: 'secret8' }),
    submitted,
  )
  expect(reset.state).toMatchObject({ status: 'invalid', confirmNewPassword: { error: 'validation.passwordNotMatch' } })
  sandbox.addFaults({ path: '/users/account/email-reset-password', drop: true, times: 1 })
  await outcomeOf(reset, new NewPasswordChanged({ password: 'secret7' }), submitted)
  expect(reset.state).toMatchObject({ status: 'submissionFailure', errorMessage: null })
  sandbox.addFaults(
    { path: '/users/account/email-reset-password', loseResponse: true, times: 1 },
    { path: '/api/users/check-password', status: 500, times: 1 },
  )
  expect(await outcomeOf(reset, submitted)).toMatchObject({ status: 'submissionFailure', errorMessage: null })
  expect(await outcomeOf(reset, submitted)).toMatchObject({ status: 'submissionSuccess' })
  expect(await signIn('secret7')).toMatchObject({ isSuccess: true })
  const samePassword = [
    new NewPasswordChanged({ password: 'secret7' }),
    new ConfirmNewPasswordChanged({ password: 'secret7' }),
  ]
  const afterRestart = await outcomeOf(new ResetPasswordBloc(), ...samePassword, submitted)
  expect(afterRestart).toMatchObject({ status: 'submissionSuccess' })
  const otherPassword = [
    new NewPasswordChanged({ password: 'secret8' }),
    new ConfirmNewPasswordChanged({ password: 'secret8' }),
  ]
  expect(await outcomeOf(reset, ...otherPassword, submitted)).toMatchObject({
    errorMessage: expect.stringContaining('expired'),
  })
})

test('reads the username from a reset token, and throws if the token is malformed', () => {
  const tokenOf = (claims: string) => `h.${Buffer.from(claims).toString('base64url')}.s`
  expect(accountInResetToken(tokenOf('{"username":"มะลิ@velmor.example"}'))).toBe('มะลิ@velmor.example')
  expect(accountInResetToken(tokenOf('{}'))).toBeNull()
  for (const broken of ['', 'a.b', 'h.abcde.s', `${tokenOf('{}')}.x`, tokenOf('5')]) {
    expect(() => accountInResetToken(broken)).toThrow()
  }
})

test('changes the password after checking the current one', async () => {
  const { data } = await signIn('velmor123')
  await startMemberSession({ token: null, ...data[0] })

  const current = new CurrentPasswordBloc()
  const submitted = new CurrentPasswordSubmitted()
  await outcomeOf(current, new CurrentPasswordChanged({ password: 'velmor124' }), submitted)
  expect(current.state).toMatchObject({ status: 'submissionFailure', isIncorrect: true })
  for (const status of [500, 401]) {
    sandbox.addFaults({ path: '/api/users/check-password', status, times: 1 })
    await outcomeOf(current, new CurrentPasswordChanged({ password: 'velmor123' }), submitted)
    expect(current.state).toMatchObject({ status: 'submissionFailure', isIncorrect: status === 401 })
  }
  expect(await outcomeOf(current, submitted)).toMatchObject({ status: 'submissionSuccess' })

  const change = new ChangePasswordBloc('velmor123')
  const confirmed = new SettingConfirmPasswordChanged({ password: 'secret7' })
  expect(await outcomeOf(change, confirmed, new ChangePasswordSubmitted())).toMatchObject({ status: 'invalid' })
  sandbox.addFaults(
    { path: '/api/users/change-password', loseResponse: true, times: 1 },
    { path: '/api/users/check-password', status: 500, times: 1 },
  )
  await outcomeOf(change, new SettingNewPasswordChanged({ password: 'secret7' }), new ChangePasswordSubmitted())
  expect(change.state).toMatchObject({ status: 'submissionFailure', errorMessage: null })
  expect(await outcomeOf(change, new ChangePasswordSubmitted())).toMatchObject({ status: 'submissionSuccess' })
  expect(await signIn('secret7')).toMatchObject({ isSuccess: true })
})

test.each([
  ['velmor123', 'submissionFailure'],
  ['secret7', 'submissionSuccess'],
])('if the server returns an error after saving the password "%s", the result is %s', async (password, status) => {
  const { data } = await signIn('velmor123')
  await startMemberSession({ token: null, ...data[0] })
  sandbox.addFaults({
    path: '/api/users/change-password',
    loseResponse: true,
    body: { status: 'error', message: 'No' },
  })
  const change = new ChangePasswordBloc('velmor123')
  const typed = [new SettingNewPasswordChanged({ password }), new SettingConfirmPasswordChanged({ password })]
  expect(await outcomeOf(change, ...typed, new ChangePasswordSubmitted())).toMatchObject({ status })
})
