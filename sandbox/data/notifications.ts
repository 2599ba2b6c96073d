/** How many notifications wait for somebody, by profile. */
export const unreadNotifications: Readonly<Record<number, number>> = { 2001: 2, 2002: 1, 2007: 4 }
