/** The kit statuses that the app must recognize. The server also sends others, so `kitStatus` can be any text. */
const kitStatuses = { registered: 'INITIAL', reportsReady: 'READY' } as const

type KitStatus = string | null | undefined

export const areReportsReady = (status: KitStatus): boolean => status === kitStatuses.reportsReady

/** True if the company has received the kit from the user. False if there is no kit. */
export const hasKitArrived = (status: KitStatus): boolean => status != null && status !== kitStatuses.registered
