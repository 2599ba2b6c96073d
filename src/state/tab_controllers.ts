import type { ApiStatus } from '../api/reply'
import type { EventOf } from '../core/bloc'
import { type DashboardBloc, DashboardResumed } from './dashboard_bloc'

export type RefreshOccasion =
  | 'tabTapped'
  | 'appResumed'
  /** Like `appResumed`, but at most once every two minutes. */
  | 'appResumedLate'
  | 'countryChanged'
  | 'languageChanged'
  | 'premiumChanged'
  | 'cartClosed'
  /** The user returns to the shop, for example after an order. */
  | 'shopReopened'

export interface Shareable<Kind> {
  readonly state: { readonly status: ApiStatus }
  add(event: EventOf<Kind>): void
  close(): void
}

/** Defines a controller that several tabs share. */
export interface TabController<Kind extends Shareable<Kind>> {
  readonly create: (dashboard: DashboardBloc) => Kind
  readonly load: () => EventOf<Kind>
  readonly reloadsOn: readonly RefreshOccasion[]
}

interface OpenController {
  readonly controller: Pick<Shareable<unknown>, 'state' | 'close'>
  readonly load: () => void
  readonly reloadsOn: readonly RefreshOccasion[]
}

const MAX_AGE_MS = 120_000

export class TabControllers {
  private readonly open = new Map<unknown, OpenController>()
  private loadedAt = Date.now()

  constructor(readonly dashboard: DashboardBloc) {}

  get<Kind extends Shareable<Kind>>(definition: TabController<Kind>): Kind {
    const open = this.open.get(definition)
    if (open) return open.controller as Kind
    const controller = definition.create(this.dashboard)
    const load = () => controller.add(definition.load())
    this.open.set(definition, { controller, load, reloadsOn: definition.reloadsOn })
    load()
    return controller
  }

  refresh(occasion: RefreshOccasion): void {
    for (const { controller, load, reloadsOn } of this.open.values()) {
      // If the shop is still loading when the customer returns to it, don't load it again.
      const isUpToDate = occasion === 'shopReopened' && controller.state.status === 'inProgress'
      if (reloadsOn.includes(occasion) && !isUpToDate) load()
    }
  }

  /** Refreshes at most once every two minutes. Returns false if it is too early. */
  refreshIfOutdated(occasion: RefreshOccasion): boolean {
    if (Date.now() - this.loadedAt <= MAX_AGE_MS) return false
    this.loadedAt = Date.now()
    this.refresh(occasion)
    return true
  }

  /** Repeats failed requests, no matter how recently they were sent. */
  retryFailed(): void {
    for (const { controller, load } of this.open.values()) {
      if (controller.state.status === 'failure') load()
    }
    this.dashboard.add(new DashboardResumed())
  }

  close(): void {
    for (const { controller } of this.open.values()) controller.close()
    this.dashboard.close()
  }
}
