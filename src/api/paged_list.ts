import type { Emit } from '../core/bloc'
import { accepted, initialLoadState, type LoadState, load, withStatusField } from './load_and_send'
import type { PageReply } from './pagination'
import type { ApiStatus } from './reply'

/** State of a list that is loaded page by page. `status` is the status of the first page. */
export interface PagedState<Item> extends LoadState {
  readonly items: readonly Item[]
  /** Number of the last loaded page. */
  readonly page: number
  readonly totalPage: number
  readonly total: number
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
 * Loads a list page by page. The list has no gaps or duplicates, even if it changes on the server. Example:
 *
 *   private readonly pages = new PagedList((page) => this.news.getFeeds(page))
 *   this.on(FeedFetched, (_, emit) => this.pages.loadFirst(emit))
 *   this.on(FeedLoadMore, (_, emit) => this.pages.loadNext(this, emit))
 */
export class PagedList<Item extends { readonly id: number }> {
  private reloadCount = 0

  constructor(private readonly getPage: (page: number) => Promise<PageReply<Item>>) {}

  /** Loads or reloads the list. The old items stay visible until the first page has loaded. */
  loadFirst(emit: Emit<PagedState<Item>>): Promise<void> {
    this.reloadCount += 1
    const emitIfCurrent = this.ignoreAfterReload(emit)
    emitIfCurrent({ nextPage: 'initial' })
    return load(emitIfCurrent, async () => {
      const { items, ...pagination } = await this.fetchPage(1)
      return { ...pagination, items: merge([], items), page: 1 }
    })
  }

  /** Loads the next page, or retries it after a failure. */
  async loadNext(list: { readonly state: PagedState<Item> }, emit: Emit<PagedState<Item>>): Promise<void> {
    const { status, nextPage, page, totalPage } = list.state
    const isLoading = status === 'initial' || status === 'inProgress' || nextPage === 'inProgress'
    if (isLoading || page >= totalPage) return
    await load(withStatusField('nextPage', this.ignoreAfterReload(emit)), () => this.loadMore(list))
  }

  private async loadMore(list: { readonly state: PagedState<Item> }): Promise<Partial<PagedState<Item>>> {
    let { page, totalPage, total } = list.state
    const loaded: Item[] = []
    const hasNewItems = () => merge(list.state.items, loaded).length > list.state.items.length
    // If all items of the next page are already in the list, load another page.
    while (!hasNewItems() && page < totalPage) {
      const next = await this.fetchPage(page + 1)
      const hasDeletions = next.total !== undefined && next.total < total
      // Some items may have moved to the previous page.
      if (hasDeletions) loaded.push(...(await this.fetchPage(page)).items)
      loaded.push(...next.items)
      page += 1
      totalPage = next.totalPage ?? totalPage
      total = next.total ?? total
    }
    return { items: merge(list.state.items, loaded), page, totalPage, total }
  }

  private async fetchPage(page: number) {
    const reply = await this.getPage(page)
    return { items: accepted(reply), ...reply.pagination }
  }

  /** The returned `emit` does nothing after a reload of the list. */
  private ignoreAfterReload(emit: Emit<PagedState<Item>>): Emit<PagedState<Item>> {
    const { reloadCount } = this
    return (changes) => {
      if (reloadCount === this.reloadCount) emit(changes)
    }
  }
}

function merge<Item extends { readonly id: number }>(items: readonly Item[], more: readonly Item[]): readonly Item[] {
  const byId = new Map(items.map((item) => [item.id, item]))
  for (const item of more) if (!byId.has(item.id)) byId.set(item.id, item)
  return [...byId.values()]
}
