import { fromKey, type Infer, int, model, text } from '../fields'
import { localized } from '../localized_text'

const twoParts = model({ first: text, second: text })

/** How Care works, in words: what a cycle is and how it is paid. */
export const careExplanation = model({
  /** Length of a cycle in days. */
  cycle: int,
  explanation: model({
    cycle: model({ title: localized, description: localized }),
    payment: model({ en: twoParts, th: twoParts, hk: fromKey('zh-HK', twoParts) }),
  }),
})
export type CareExplanation = Infer<typeof careExplanation>
