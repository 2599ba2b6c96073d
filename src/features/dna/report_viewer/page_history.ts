/** The back button must skip this page. */
const REDIRECT_PATH = '/care/redirect'

export class PageHistory {
  private readonly start: string
  private visited: readonly string[] = []

  constructor(start: string) {
    this.start = normalized(start)
  }

  /** Call this for every page that starts to load, even after `back`. */
  add(address: string): void {
    const url = normalized(address)
    const index = this.visited.indexOf(url)
    if (url === this.start) this.visited = []
    else if (index >= 0) this.visited = this.visited.slice(0, index + 1)
    else if (pathOf(url) !== pathOf(this.start)) this.visited = [...this.visited, url]
  }

  /** Returns the URL of the previous page, or null on the first page. */
  back(): string | null {
    if (this.visited.length === 0) return null
    this.visited = this.visited.slice(0, -1)
    if (pathOf(this.visited.at(-1)) === REDIRECT_PATH) this.visited = this.visited.slice(0, -1)
    return this.visited.at(-1) ?? this.start
  }
}

const normalized = (url: string): string => (URL.canParse(url) ? new URL(url).href : url)

const pathOf = (url = ''): string | null => (URL.canParse(url) ? new URL(url).pathname : null)
