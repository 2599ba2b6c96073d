import { type ConfirmedEmail, confirmedEmail, type Login, login } from '../api/accounts/sign_in'
import { DioVelmorClient } from '../api/client'
import { listOf } from '../api/fields'
import { path } from '../api/path'
import { type Reply, readReply } from '../api/reply'
import { wait } from '../core/wait'
import { AppConfig } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { startSession } from './session_start'

export class AuthenticationRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  logInWithEmail(username: string, password: string): Promise<Reply<readonly Login[]>> {
    const body = { username, password, appName: AppConfig.appName }
    const response = this.client.post('users/sign-in', body, { ignoresErrorBody: true })
    return response.then(readReply(listOf(login)))
  }

  /** Ends the session on this device without waiting for the server. */
  async logOut(): Promise<void> {
    const hasSession = userRepository.getToken() !== null
    if (hasSession) this.client.get(userRepository.isGuest ? 'guest/logout' : 'users/logout').catch(() => {})
    await userRepository.endSession()
    void startSession()
  }

  async confirmEmail(code: string): Promise<Reply<ConfirmedEmail | null>> {
    const reply = await this.client.get(path`users/confirm-email/${code}`).then(readReply(confirmedEmail))
    if (reply.isSuccess) await wait(500)
    return reply
  }
}
