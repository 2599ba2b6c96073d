import { type Field, type Infer, int, listOf, model, withDefault } from './fields'
import { type Reply, readBody, readReply } from './reply'

export const pagination = model({
  total: withDefault(int, 10),
  page: withDefault(int, 1),
  totalPage: withDefault(int, 1),
})
type PaginationResponse = Infer<typeof pagination>

export interface PageReply<Item> extends Reply<readonly Item[]> {
  readonly pagination: PaginationResponse | null
}

/** Returns a function that parses one page: `client.post('newsfeeds/feed', { page }).then(readPage(post))` */
export function readPage<T>(item: Field<T>): (body: unknown) => PageReply<NonNullable<T>> {
  const readItems = readReply(listOf(item))
  const readPagination = readBody(model({ pagination }))
  return (body) => ({ ...readItems(body), ...readPagination(body) })
}
