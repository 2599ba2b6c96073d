import { useEffect, useState } from 'react'
import { getDateWithoutTime } from '../core/date_format'
import { onAppResumed } from '../platform/app_lifecycle'

/** Updates when the user returns to the app. */
export function useToday(): string {
  const [today, setToday] = useState(() => getDateWithoutTime().day)
  useEffect(() => onAppResumed(() => setToday(getDateWithoutTime().day)), [])
  return today
}
