import type { EventOf } from '../core/bloc'
import type { DashboardBloc } from './dashboard_bloc'

export type RefreshOccasion =
  | 'tabTapped'
  | 'appResumed'
  /** Like `appResumed`, but only if the last reload was more than two minutes ago. */
  | 'appResumedLate'
  | 'countryChanged'
  | 'languageChanged'
  | 'premiumChanged'
  /** The user may have changed the cart. */
  | 'cartClosed'

export interface Shareable<Kind> {
  add(event: EventOf<Kind>): void
  close(): void
}

/** A controller that several tabs use: `{ create: () => new FeedBloc(), load: () => new FeedFetched(), … }`. */
export interface TabController<Kind extends Shareable<Kind>> {
  readonly create: (dashboard: DashboardBloc) => Kind
  readonly load: () => EventOf<Kind>
  readonly reloadsOn: readonly RefreshOccasion[]
}

interface OpenController {
  readonly controller: { close(): void }
  readonly load: () => void
  readonly reloadsOn: readonly RefreshOccasion[]
}

const MAX_AGE_MS = 120_000

/** The controllers that the tabs share. Each is created when a tab first asks for it, and closed with the dashboard. */
export class TabControllers {
  private readonly open = new Map<unknown, OpenController>()
  private loadedAt = Date.now()

  constructor(readonly dashboard: DashboardBloc) {}

  get<Kind extends Shareable<Kind>>(wanted: TabController<Kind>): Kind {
    const open = this.open.get(wanted)
    if (open) return open.controller as Kind
    const controller = wanted.create(this.dashboard)
    const load = () => controller.add(wanted.load())
    this.open.set(wanted, { controller, load, reloadsOn: wanted.reloadsOn })
    load()
    return controller
  }

  refresh(occasion: RefreshOccasion): void {
    for (const { load, reloadsOn } of this.open.values()) {
      if (reloadsOn.includes(occasion)) load()
    }
  }

  /** Like `refresh`, but does nothing and returns false if the last reload was less than two minutes ago. */
  refreshIfOutdated(occasion: RefreshOccasion): boolean {
    if (Date.now() - this.loadedAt <= MAX_AGE_MS) return false
    this.loadedAt = Date.now()
    this.refresh(occasion)
    return true
  }

  close(): void {
    for (const { controller } of this.open.values()) controller.close()
    this.dashboard.close()
  }
}
