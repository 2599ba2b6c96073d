import type { Emit } from '../core/bloc'
import { accepted, initialLoadState, type LoadState, load, withStatusField } from './load_and_send'
import type { PageReply } from './pagination'
import type { ApiStatus } from './reply'

/**
 * State of a long list that is loaded page by page, such as posts or messages. `status` belongs to the first page,
 * `errorMessage` to the latest request.
 */
export interface PagedState<Item> extends LoadState {
  readonly items: readonly Item[]
  /** Number of the last loaded page. */
  readonly page: number
  readonly totalPage: number
  readonly total: number
  /** Status of the page after `page`. */
  readonly nextPage: ApiStatus
}

export const emptyPagedState: PagedState<never> = {
  ...initialLoadState,
  items: [],
  page: 1,
  totalPage: 1,
  total: 0,
  nextPage: 'initial',
}

/**
 * Loads a long list page by page. The list has no gaps or duplicates, even if items are added or removed on the server
 * in the meantime. The controller can call both methods in any order:
 *
 *   private readonly pages = new PagedList((page) => this.news.getFeeds(page))
 *   this.on(FeedFetched, (_, emit) => this.pages.loadFirst(emit))
 *   this.on(FeedLoadMore, (_, emit) => this.pages.loadNext(this, emit))
 */
export class PagedList<Item extends { readonly id: number }> {
  private reloadCount = 0

  constructor(private readonly getPage: (page: number) => Promise<PageReply<Item>>) {}

  /** Reloads the list. The current items stay visible until the first page has loaded. */
  loadFirst(emit: Emit<PagedState<Item>>): Promise<void> {
    this.reloadCount += 1
    const emitIfCurrent = this.ignoreAfterReload(emit)
    emitIfCurrent({ nextPage: 'initial' })
    return load(emitIfCurrent, async () => {
      const { items, ...pagination } = await this.fetchPage(1)
      return { ...pagination, items: merge([], items), page: 1 }
    })
  }

  /** Does nothing while another page is loading, or if there are no more pages. Loads a failed page again. */
  async loadNext(list: { readonly state: PagedState<Item> }, emit: Emit<PagedState<Item>>): Promise<void> {
    const { status, nextPage, page, totalPage } = list.state
    const isLoading = status === 'initial' || status === 'inProgress' || nextPage === 'inProgress'
    if (isLoading || page >= totalPage) return
    await load(withStatusField('nextPage', this.ignoreAfterReload(emit)), () => this.findMore(list))
  }

  private async findMore(list: { readonly state: PagedState<Item> }): Promise<Partial<PagedState<Item>>> {
    let { page, totalPage, total } = list.state
    const found: Item[] = []
    const hasNewItems = () => merge(list.state.items, found).length > list.state.items.length
    // If items were added at the top, the next page may only contain known ones. Then load another page.
    while (!hasNewItems() && page < totalPage) {
      const next = await this.fetchPage(page + 1)
      // If items were removed, some of the next ones have moved to the last loaded page. So load that page again.
      if (next.total !== undefined && next.total < total) found.push(...(await this.fetchPage(page)).items)
      found.push(...next.items)
      page += 1
      totalPage = next.totalPage ?? totalPage
      total = next.total ?? total
    }
    return { items: merge(list.state.items, found), page, totalPage, total }
  }

  private async fetchPage(page: number) {
    const reply = await this.getPage(page)
    return { items: accepted(reply), ...reply.pagination }
  }

  /** Returns an `emit` that does nothing after the next reload of the list. */
  private ignoreAfterReload(emit: Emit<PagedState<Item>>): Emit<PagedState<Item>> {
    const { reloadCount } = this
    return (changes) => {
      if (reloadCount === this.reloadCount) emit(changes)
    }
  }
}

function merge<Item extends { readonly id: number }>(known: readonly Item[], more: readonly Item[]): readonly Item[] {
  const byId = new Map(known.map((item) => [item.id, item]))
  for (const item of more) if (!byId.has(item.id)) byId.set(item.id, item)
  return [...byId.values()]
}
