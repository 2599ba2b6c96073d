import { bool, type Infer, int, model, text } from '../fields'
import { eachIfReadable, readableOf } from '../readable_fields'

const scanDish = model({
  /** As it stands on the menu. */
  foodName: text,
  /** In the language of the reader. */
  foodNameTranslated: text,
  /** Why it suits the reader, or does not. */
  reason: text,
  /** From 5, the best, down to 0. */
  consumptionScore: int,
  /** Menus also hold headings and prices. */
  isFood: bool,
  /** The advice in the server's own words and colours, where it has any. */
  text,
  textColor: int,
  backgroundColor: int,
  ...eachIfReadable({ reasonTranslated: text }),
})
/** A line of a menu, and how it suits the reader. */
export type ScanDish = Infer<typeof scanDish>

/** How far the reading of a menu is: "QUEUED", "COMPLETED", "FAILED". */
export const scanJob = model({
  id: int,
  status: text,
  result: readableOf(scanDish),
  ...eachIfReadable({ note: text, createdAt: text, updatedAt: text }),
})
export type ScanJob = Infer<typeof scanJob>
