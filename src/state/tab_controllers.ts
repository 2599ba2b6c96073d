import type { DashboardBloc } from './dashboard_bloc'

/** What can have made the tabs old. */
export type RefreshOccasion = 'tabTapped' | 'appResumed' | 'countryChanged'

interface Controller {
  add(event: object): void
  close(): void
}

/** A controller that several tabs use: `{ create: () => new FeedBloc(), load: () => new FeedFetched(), … }`. */
export interface TabController<Kind extends Controller> {
  readonly create: (dashboard: DashboardBloc) => Kind
  /** The event that has it load, at first and anew. */
  readonly load: () => object
  readonly loadsAnewWhen: readonly RefreshOccasion[]
}

/** How long the tabs count as new. */
const FRESH = 120_000

/** The controllers that the tabs share. Each begins when a tab first asks for it, and ends with the dashboard. */
export class TabControllers {
  readonly #open = new Map<TabController<Controller>, Controller>()
  #loadedAt = Date.now()

  constructor(readonly dashboard: DashboardBloc) {}

  get<Kind extends Controller>(wanted: TabController<Kind>): Kind {
    const open = this.#open.get(wanted)
    if (open) return open as Kind
    const controller = wanted.create(this.dashboard)
    controller.add(wanted.load())
    this.#open.set(wanted, controller)
    return controller
  }

  /** Has those load anew that this concerns. */
  refresh(occasion: RefreshOccasion): void {
    for (const [{ load, loadsAnewWhen }, controller] of this.#open) {
      if (loadsAnewWhen.includes(occasion)) controller.add(load())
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
    for (const controller of this.#open.values()) controller.close()
    this.dashboard.close()
  }
}
