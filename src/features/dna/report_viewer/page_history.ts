/** Only counts who goes where, and leads on by itself. */
const REDIRECT = '/care/redirect'

/** The pages to which the user has gone inside a web view, beyond the one with which it has begun. */
export class PageHistory {
  private readonly start: string
  private visited: readonly string[] = []

  constructor(start: string) {
    this.start = asBrowsersWrite(start)
  }

  /** A page begins to load, by a tap or because somebody goes back to it. */
  add(address: string): void {
    const url = asBrowsersWrite(address)
    const place = this.visited.indexOf(url)
    if (url === this.start) this.visited = []
    else if (place >= 0) this.visited = this.visited.slice(0, place + 1)
    else if (pathOf(url) !== pathOf(this.start)) this.visited = [...this.visited, url]
  }

  /** Answers the page before this one; null from the first one. */
  back(): string | null {
    if (this.visited.length === 0) return null
    this.visited = this.visited.slice(0, -1)
    if (pathOf(this.visited.at(-1)) === REDIRECT) this.visited = this.visited.slice(0, -1)
    return this.visited.at(-1) ?? this.start
  }
}

const asBrowsersWrite = (url: string): string => (URL.canParse(url) ? new URL(url).href : url)

const pathOf = (url = ''): string | null => (URL.canParse(url) ? new URL(url).pathname : null)
