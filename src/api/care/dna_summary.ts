import { bool, type Infer, listOf, model, required, text, withDefault } from '../fields'
import { localized } from '../localized_text'

export const dnaReportData = model({
  name: text,
  description: localized,
  icon: text,
  topics: required(listOf(model({ name: localized, result: localized }))),
  canAccess: withDefault(bool, false),
})
export type DNAReportData = Infer<typeof dnaReportData>
export type DNATopicData = DNAReportData['topics'][number]
