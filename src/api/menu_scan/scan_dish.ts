import { bool, type Infer, int, model, text } from '../fields'
import { eachIfReadable, listOfReadable } from '../readable_fields'

const scanDish = model({
  /** In the language of the menu. */
  foodName: text,
  /** In the language of the user. */
  foodNameTranslated: text,
  reason: text,
  /** From 0 (worst) to 5 (best). */
  consumptionScore: int,
  /** False for other texts on the menu, such as headings. */
  isFood: bool,
  /** Label for the score. The colors are ARGB numbers. */
  text,
  textColor: int,
  backgroundColor: int,
  ...eachIfReadable({ reasonTranslated: text }),
})
export type ScanDish = Infer<typeof scanDish>

export const scanJob = model({
  id: int,
  /** For example "QUEUED", "COMPLETED" or "FAILED". */
  status: text,
  result: listOfReadable(scanDish),
  ...eachIfReadable({ note: text, createdAt: text, updatedAt: text }),
})
export type ScanJob = Infer<typeof scanJob>
