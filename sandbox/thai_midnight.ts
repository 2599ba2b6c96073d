const DAY = 24 * 60 * 60 * 1000
const THAI_OFFSET = 7 * 60 * 60 * 1000

/** Midnight in Thailand, so many days after this moment. */
export function thaiMidnight(days = 0, from: string | number = Date.now()): string {
  const day = Math.floor((new Date(from).getTime() + THAI_OFFSET) / DAY) + days
  return new Date(day * DAY - THAI_OFFSET).toISOString()
}

/** The day that this moment belongs to in Thailand: 2024-05-02. */
export function thaiDay(moment: string): string {
  return new Date(new Date(moment).getTime() + THAI_OFFSET).toISOString().slice(0, 10)
}
