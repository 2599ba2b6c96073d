import * as v from 'valibot'
import { parseServerDate } from '../../core/server_date'
import { bool, type Infer, int, listOf, mapOf, model, serverDate, text, withDefault } from '../fields'

/** A period for which the member gets one delivery of supplements. */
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

/** The first and the last day on which a cycle can start. */
export const availableDate = model({ startDate: serverDate, endDate: serverDate })
export type AvailableDate = Infer<typeof availableDate>

/** The supplements for one day. The first `day` of a cycle is 1. */
const vitaminDataPlan = model({ day: int, morning: listOf(text), evening: listOf(text) })
export type VitaminDataPlan = Infer<typeof vitaminDataPlan>

const isDate = (day: string) => parseServerDate(day) !== undefined

export const vitaminData = model({
  cycleData,
  canEditStartCycle: bool,
  availableDate,
  plan: v.pipe(
    mapOf(vitaminDataPlan),
    v.check((plan) => [...plan.keys()].every(isDate), 'not a date'),
  ),
})
export type VitaminData = Infer<typeof vitaminData>
