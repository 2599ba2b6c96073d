/** The server also sends other statuses. */
const kitStatuses = { registered: 'INITIAL', reportsReady: 'READY' } as const

type KitStatus = string | null | undefined

export const areReportsReady = (status: KitStatus): boolean => status === kitStatuses.reportsReady

/** True if the company has received the user's kit. */
export const hasKitArrived = (status: KitStatus): boolean => status != null && status !== kitStatuses.registered
