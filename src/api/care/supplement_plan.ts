import * as v from 'valibot'
import { parseServerDate } from '../../core/server_date'
import { bool, type Infer, int, listOf, mapOf, model, serverDate, text, withDefault } from '../fields'

/** One delivery of supplements, and the days on which they are taken. */
export const cycleData = model({
  cycleId: int,
  currentCycleNo: withDefault(int, 1),
  totalCycle: int,
  cycleStartDate: serverDate,
  cycleEndDate: serverDate,
  nextCycleId: int,
  previousCycleId: int,
  canViewNextCycle: bool,
})
export type VitaminDataCycleData = Infer<typeof cycleData>

/** The days on which a cycle may begin. */
export const availableDate = model({ startDate: serverDate, endDate: serverDate })
export type AvailableDate = Infer<typeof availableDate>

/** What to take on a day of a cycle; the first has the number 1. */
const vitaminDataPlan = model({ day: int, morning: listOf(text), evening: listOf(text) })
export type VitaminDataPlan = Infer<typeof vitaminDataPlan>

const isDate = (day: string) => parseServerDate(day) !== undefined

/** Which supplements to take on which day of a cycle. */
export const vitaminData = model({
  cycleData,
  canEditStartCycle: bool,
  availableDate,
  /** By days such as "2024-05-02". */
  plan: v.pipe(
    mapOf(vitaminDataPlan),
    v.check((plan) => [...plan.keys()].every(isDate), 'not a date'),
  ),
})
export type VitaminData = Infer<typeof vitaminData>
