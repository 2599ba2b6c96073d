const DAY = 24 * 60 * 60 * 1000
const THAI_OFFSET = 7 * 60 * 60 * 1000

/** Returns the start of a day in Thailand. The day is `days` days after `from`. */
export function thaiMidnight(days = 0, from: string | number = Date.now()): string {
  const day = Math.floor((new Date(from).getTime() + THAI_OFFSET) / DAY) + days
  return new Date(day * DAY - THAI_OFFSET).toISOString()
}

/** Date in Thailand, such as 2024-05-02. */
export function thaiDay(moment: string): string {
  return new Date(new Date(moment).getTime() + THAI_OFFSET).toISOString().slice(0, 10)
}
