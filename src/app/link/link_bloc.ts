import { isTokenRevoked } from '../../api/api_error'
import { type FailureReason, Refusal, reasonOf } from '../../api/load_and_send'
import { Bloc, type Emit, EventOf } from '../../core/bloc'
import { initLogger } from '../../core/console_log'
import { logError } from '../../telemetry/error_log'
import { readAppPath } from '../app_link'
import type { CareActivation } from './care_activation'
import { LinkError, type LinkTarget } from './link_target'
import { resolveLink } from './resolve_link'

export class LinkFetched extends EventOf<
  LinkBloc,
  { path: string; queryParameters?: Readonly<Record<string, string>> }
> {}
export class AccountSwitched extends EventOf<LinkBloc> {}

export type LinkState = {
  /** `otherAccount`: the link would sign in a different member. The user must decide whether to switch accounts. */
  readonly status: 'initial' | 'otherAccount' | 'success' | 'failure'
  readonly target: LinkTarget | null
  readonly otherAccount: string
  readonly canRetry: boolean
  readonly errorMessage: FailureReason
}

const log = initLogger('LinkBloc')

export class LinkBloc extends Bloc<LinkState> {
  private activation: CareActivation | null = null

  constructor() {
    super({ status: 'initial', target: null, otherAccount: '', canRetry: false, errorMessage: '' })
    this.on(LinkFetched, this.onLinkFetched, 'droppable')
    this.on(AccountSwitched, this.onAccountSwitched, 'droppable')
  }

  private async onLinkFetched({ path, queryParameters = {} }: LinkFetched, emit: Emit<LinkState>) {
    emit({ status: 'initial' })
    await this.emitTarget(emit, async () => {
      const link = readAppPath(path, queryParameters)
      log.info(`deep link called mainTopic=${link?.segments[0]}`)
      if (!link) throw new LinkError('The path is invalid')
      const resolved = await resolveLink(link)
      if ('route' in resolved) return resolved
      this.activation = resolved
      if (!resolved.accountToSwitchTo) return resolved.start(this)
      emit({ status: 'otherAccount', otherAccount: resolved.accountToSwitchTo })
      return null
    })
  }

  private async onAccountSwitched(_: AccountSwitched, emit: Emit<LinkState>) {
    emit({ status: 'initial' })
    await this.emitTarget(emit, async () => this.activation?.start(this) ?? null)
  }

  private async emitTarget(emit: Emit<LinkState>, find: () => Promise<LinkTarget | null>): Promise<void> {
    try {
      const target = await find()
      if (target) emit({ status: 'success', target })
    } catch (error) {
      void logError(error)
      if (isTokenRevoked(error)) return emit({ status: 'success', target: { route: '/login', values: {} } })
      const errorMessage = reasonOf(error)
      const isFinal = errorMessage || error instanceof LinkError || error instanceof Refusal
      emit({ status: 'failure', canRetry: !isFinal, errorMessage })
    }
  }
}
