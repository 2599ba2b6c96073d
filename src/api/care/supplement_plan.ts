import { bool, type Infer, int, listOf, mapOf, model, text, thaiDate, withDefault } from '../fields'

/** Which supplements to take on which day of a cycle. */
export const vitaminData = model({
  cycleData: model({
    cycleId: int,
    currentCycleNo: withDefault(int, 1),
    totalCycle: int,
    cycleStartDate: thaiDate,
    cycleEndDate: thaiDate,
    nextCycleId: int,
    previousCycleId: int,
    canViewNextCycle: bool,
  }),
  canEditStartCycle: bool,
  /** The days on which the cycle may begin. */
  availableDate: model({ startDate: thaiDate, endDate: thaiDate }),
  /** By days such as "2024-05-02". */
  plan: mapOf(model({ day: int, morning: listOf(text), evening: listOf(text) })),
})
export type VitaminData = Infer<typeof vitaminData>
export type VitaminDataCycleData = NonNullable<VitaminData['cycleData']>
export type AvailableDate = NonNullable<VitaminData['availableDate']>
