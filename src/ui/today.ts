import { useEffect, useState } from 'react'
import { getDateWithoutTime } from '../core/date_format'
import { onAppResumed } from '../platform/app_lifecycle'

/** Returns the current date, such as "2027-01-31". Updates when the user returns to the app. */
export function useToday(): string {
  const [today, setToday] = useState(() => getDateWithoutTime().day)
  useEffect(() => onAppResumed(() => setToday(getDateWithoutTime().day)), [])
  return today
}
