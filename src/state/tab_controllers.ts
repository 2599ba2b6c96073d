import type { EventOf } from '../core/bloc'
import type { DashboardBloc } from './dashboard_bloc'

/** What can have made the tabs old. */
export type RefreshOccasion =
  | 'tabTapped'
  /** The app comes back, however short it was away. */
  | 'appResumed'
  /** The same, but only while the tabs are old. */
  | 'appResumedLate'
  | 'countryChanged'
  | 'languageChanged'
  /** The current profile has got the premium package, or lost it. */
  | 'premiumChanged'
  /** The cart was open, and may hold other things. */
  | 'cartClosed'

/** A kind of controller that tabs can share. */
export interface Shareable<Kind> {
  add(event: EventOf<Kind>): void
  close(): void
}

/** A controller that several tabs use: `{ create: () => new FeedBloc(), load: () => new FeedFetched(), … }`. */
export interface TabController<Kind extends Shareable<Kind>> {
  readonly create: (dashboard: DashboardBloc) => Kind
  /** The event that has it load, at first and anew. */
  readonly load: () => EventOf<Kind>
  readonly loadsAnewWhen: readonly RefreshOccasion[]
}

interface OpenController {
  readonly controller: { close(): void }
  readonly load: () => void
  readonly loadsAnewWhen: readonly RefreshOccasion[]
}

/** How long the tabs count as new. */
const FRESH = 120_000

/** The controllers that the tabs share. Each begins when a tab first asks for it, and ends with the dashboard. */
export class TabControllers {
  readonly #open = new Map<unknown, OpenController>()
  #loadedAt = Date.now()

  constructor(readonly dashboard: DashboardBloc) {}

  get<Kind extends Shareable<Kind>>(wanted: TabController<Kind>): Kind {
    const open = this.#open.get(wanted)
    if (open) return open.controller as Kind
    const controller = wanted.create(this.dashboard)
    const load = () => controller.add(wanted.load())
    this.#open.set(wanted, { controller, load, loadsAnewWhen: wanted.loadsAnewWhen })
    load()
    return controller
  }

  /** Has those load anew that this concerns. */
  refresh(occasion: RefreshOccasion): void {
    for (const { load, loadsAnewWhen } of this.#open.values()) {
      if (loadsAnewWhen.includes(occasion)) load()
    }
  }

  /** The same, but only after a while. Answers whether it was time. */
  refreshWhenOld(occasion: RefreshOccasion): boolean {
    if (Date.now() - this.#loadedAt <= FRESH) return false
    this.#loadedAt = Date.now()
    this.refresh(occasion)
    return true
  }

  close(): void {
    for (const { controller } of this.#open.values()) controller.close()
    this.dashboard.close()
  }
}
