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
/** The member who is signed in makes room for the one of the link. */
export class AccountSwitched extends EventOf<LinkBloc> {}

export type LinkState = {
  /** `otherAccount`: the link would sign out whoever uses the app. */
  readonly status: 'initial' | 'otherAccount' | 'success' | 'failure'
  /** The screen to which the link leads. */
  readonly target: LinkTarget | null
  readonly otherAccount: string
  /** There was no answer, and another try may bring one. */
  readonly canRetry: boolean
  readonly errorMessage: FailureReason
}

const log = initLogger('LinkBloc')

/** Finds out where a link leads. What the servers do for it, they do once. */
export class LinkBloc extends Bloc<LinkState> {
  private activation: CareActivation | null = null

  constructor() {
    super({ status: 'initial', target: null, otherAccount: '', canRetry: false, errorMessage: '' })
    this.on(LinkFetched, this.onLinkFetched, 'droppable')
    this.on(AccountSwitched, this.onAccountSwitched, 'droppable')
  }

  private async onLinkFetched({ path, queryParameters = {} }: LinkFetched, emit: Emit<LinkState>) {
    emit({ status: 'initial' })
    await this.lead(emit, async () => {
      const link = readAppPath(path, queryParameters)
      log.info(`deep link called mainTopic=${link?.segments[0]}`)
      if (!link) throw new LinkError('The path is unreadable')
      const found = await resolveLink(link)
      if ('route' in found) return found
      this.activation = found
      if (!found.otherAccount) return found.begin(this)
      emit({ status: 'otherAccount', otherAccount: found.otherAccount })
      return null
    })
  }

  private async onAccountSwitched(_: AccountSwitched, emit: Emit<LinkState>) {
    emit({ status: 'initial' })
    await this.lead(emit, async () => this.activation?.begin(this) ?? null)
  }

  private async lead(emit: Emit<LinkState>, find: () => Promise<LinkTarget | null>): Promise<void> {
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
