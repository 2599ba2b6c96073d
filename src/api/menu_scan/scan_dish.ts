import { bool, type Infer, int, model, text } from '../fields'
import { eachIfReadable, listOfReadable } from '../readable_fields'

const scanDish = model({
  /** In the language of the menu. */
  foodName: text,
  /** In the language of the user. */
  foodNameTranslated: text,
  /** Reason for the `consumptionScore`. */
  reason: text,
  /** From 0 (worst) to 5 (best). */
  consumptionScore: int,
  /** False for other lines of the menu, such as headings and prices. */
  isFood: bool,
  /** Optional label for the score, with its colors as ARGB numbers. */
  text,
  textColor: int,
  backgroundColor: int,
  ...eachIfReadable({ reasonTranslated: text }),
})
export type ScanDish = Infer<typeof scanDish>

export const scanJob = model({
  id: int,
  /** Such as "QUEUED", "COMPLETED" or "FAILED". */
  status: text,
  result: listOfReadable(scanDish),
  ...eachIfReadable({ note: text, createdAt: text, updatedAt: text }),
})
export type ScanJob = Infer<typeof scanJob>
