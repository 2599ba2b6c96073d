import { type Infer, int, model, withDefault } from './fields'

/** Where in a long list a reply stands; pages count from 1. */
export const pagination = model({
  total: withDefault(int, 10),
  page: withDefault(int, 1),
  totalPage: withDefault(int, 1),
})
export type PaginationResponse = Infer<typeof pagination>
