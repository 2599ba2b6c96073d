import { bool, type Infer, lenientDate, listOf, model, text, withDefault } from '../fields'

/** A day on which doctors have time. */
export const careAppointmentData = model({
  date: lenientDate,
  /** The time goes back as it came when it is booked. */
  timeSlots: listOf(model({ time: text, available: withDefault(bool, false) })),
})
export type CareAppointmentData = Infer<typeof careAppointmentData>
export type CareAppointmentTimeSlotData = CareAppointmentData['timeSlots'][number]
