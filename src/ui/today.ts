import { useEffect, useState } from 'react'
import { getDateWithoutTime } from '../core/date_format'
import { onAppResumed } from '../platform/app_lifecycle'

/** Such as "2027-01-31". People come back to a page on the next morning. */
export function useToday(): string {
  const [today, setToday] = useState(() => getDateWithoutTime().day)
  useEffect(() => onAppResumed(() => setToday(getDateWithoutTime().day)), [])
  return today
}
