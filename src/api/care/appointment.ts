import { bool, type Infer, lenientDate, listOf, model, text, withDefault } from '../fields'

export const careAppointmentData = model({
  date: lenientDate,
  /** To book a time slot, send its `time` unchanged. */
  timeSlots: listOf(model({ time: text, available: withDefault(bool, false) })),
})
export type CareAppointmentData = Infer<typeof careAppointmentData>
export type CareAppointmentTimeSlotData = CareAppointmentData['timeSlots'][number]
