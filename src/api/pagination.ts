import { type Field, type Infer, int, listOf, model, withDefault } from './fields'
import { type Reply, readBody, readReply } from './reply'

/** Where in a long list a reply stands; pages count from 1. */
export const pagination = model({
  total: withDefault(int, 10),
  page: withDefault(int, 1),
  totalPage: withDefault(int, 1),
})
type PaginationResponse = Infer<typeof pagination>

/** Some items of a long list. */
export interface PageReply<Item> extends Reply<readonly Item[]> {
  readonly pagination: PaginationResponse | null
}

/** The reader of such a reply: `client.post('newsfeeds/feed', { page }).then(readPage(post))` */
export function readPage<T>(item: Field<T>): (body: unknown) => PageReply<NonNullable<T>> {
  const readItems = readReply(listOf(item))
  const readPlace = readBody(model({ pagination }))
  return (body) => ({ ...readItems(body), ...readPlace(body) })
}
