/** The statuses of a DNA kit that the app compares. The server may send others, so `kitStatus` is plain text. */
const kitStatuses = { registered: 'INITIAL', reportsReady: 'READY' } as const

type KitStatus = string | null | undefined

export const areReportsReady = (status: KitStatus): boolean => status === kitStatuses.reportsReady

/** Returns false without a kit, and while the kit is registered but has not arrived at the operator. */
export const hasKitArrived = (status: KitStatus): boolean => status != null && status !== kitStatuses.registered
