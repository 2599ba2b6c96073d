import type { Emit } from '../core/bloc'
import { accepted, type LoadState, load, named, notLoaded } from './load_and_send'
import type { PageReply } from './pagination'
import type { ApiStatus } from './reply'

/**
 * What a controller knows of a long list that comes in pages, such as posts or messages. `status` is that of the first
 * page, `errorMessage` that of the last request.
 */
export interface PagedState<Item> extends LoadState {
  readonly items: readonly Item[]
  /** The last page that is here, how many there are, and how many items they hold. */
  readonly page: number
  readonly totalPage: number
  readonly total: number
  /** Status of the page after the last one that is here. */
  readonly nextPage: ApiStatus
}

export const noPages: PagedState<never> = {
  ...notLoaded,
  items: [],
  page: 1,
  totalPage: 1,
  total: 0,
  nextPage: 'initial',
}

/**
 * Fills a long list page by page, whatever comes or goes at the servers meanwhile: nothing is missing, and nothing
 * there twice. The controller hands over its events, and the state stays true in any order of them:
 *
 *   private readonly pages = new PagedList((page) => this.news.getFeeds(page))
 *   this.on(FeedFetched, (_, emit) => this.pages.loadFirst(emit))
 *   this.on(FeedLoadMore, (_, emit) => this.pages.loadNext(this, emit))
 */
export class PagedList<Item extends { readonly id: number }> {
  private beginning = 0

  constructor(private readonly getPage: (page: number) => Promise<PageReply<Item>>) {}

  /** Begins anew. What is here stays until the first page has come. */
  loadFirst(emit: Emit<PagedState<Item>>): Promise<void> {
    this.beginning += 1
    const emitStill = this.whileItLasts(emit)
    emitStill({ nextPage: 'initial' })
    return load(emitStill, async () => {
      const { items, ...place } = await this.ask(1)
      return { ...place, items: joined([], items), page: 1 }
    })
  }

  /** Ignored while another page is on its way, and at the end. One that has failed is asked for again. */
  async loadNext(list: { readonly state: PagedState<Item> }, emit: Emit<PagedState<Item>>): Promise<void> {
    const { status, nextPage, page, totalPage } = list.state
    const isBusy = status === 'initial' || status === 'inProgress' || nextPage === 'inProgress'
    if (isBusy || page >= totalPage) return
    const emitStill = this.whileItLasts(emit)
    await load(named('nextPage', emitStill), () => this.findMore(list))
  }

  private async findMore(list: { readonly state: PagedState<Item> }): Promise<Partial<PagedState<Item>>> {
    let { page, totalPage, total } = list.state
    const found: Item[] = []
    const isLonger = () => joined(list.state.items, found).length > list.state.items.length
    // New items at the top push known ones onto the next pages.
    while (!isLonger() && page < totalPage) {
      const next = await this.ask(page + 1)
      // Items that are gone have drawn others up, onto a page that was here before.
      if (next.total !== undefined && next.total < total) found.push(...(await this.ask(page)).items)
      found.push(...next.items)
      page += 1
      totalPage = next.totalPage ?? totalPage
      total = next.total ?? total
    }
    return { items: joined(list.state.items, found), page, totalPage, total }
  }

  private async ask(page: number) {
    const reply = await this.getPage(page)
    return { items: accepted(reply), ...reply.pagination }
  }

  /** What belongs to a list that has begun anew since is not heard any more. */
  private whileItLasts(emit: Emit<PagedState<Item>>): Emit<PagedState<Item>> {
    const beginning = this.beginning
    return (changes) => {
      if (beginning === this.beginning) emit(changes)
    }
  }
}

function joined<Item extends { readonly id: number }>(here: readonly Item[], more: readonly Item[]): readonly Item[] {
  const byId = new Map(here.map((item) => [item.id, item]))
  for (const item of more) if (!byId.has(item.id)) byId.set(item.id, item)
  return [...byId.values()]
}
