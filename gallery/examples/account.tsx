import { push } from '../../src/ui/navigation/navigation'
import { Opened } from '../opened'

const email = 'a.rather.long.address@velmor.example'
const resetToken = `header.${btoa(JSON.stringify({ username: email }))}.signature`

export const Login = () => <Opened by={() => push('/login')} />
export const LoginWithDNAAccount = () => <Opened by={() => push('/login', { email, signInWithVelmorDNA: true })} />
export const ForgotPassword = () => <Opened by={() => push('/forgot-password')} />
export const ForgotPasswordSuccess = () => <Opened by={() => push('/forgot-password-success', { email })} />
export const ResetPassword = () => <Opened by={() => push('/reset-password', { token: resetToken })} />
export const ResetPasswordWithBrokenLink = () => <Opened by={() => push('/reset-password', { token: '' })} />
export const VerifyAccount = () => <Opened by={() => push('/verify-account', { email })} />
export const ConfirmEmailWithBrokenLink = () => <Opened by={() => push('/confirm-email')} />
export const CurrentPassword = () => <Opened by={() => push('/current-password')} />
export const ChangePassword = () => <Opened by={() => push('/change-password', { currentPassword: '' })} />
