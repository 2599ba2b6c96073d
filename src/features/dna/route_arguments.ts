/** Owner of a new kit: the signed-in member, or another person. */
export type SelectUsing = 'itMe' | 'other'

export interface RegisterKitArguments {
  /** Initial selection in the form. Ignored if `profileId` is set. */
  readonly selectUsing?: SelectUsing
  /** The profile for which the user has opened the form. */
  readonly profileId?: number | null
  /** Ignored: `selectUsing` and `profileId` decide whose data the form starts with. */
  readonly isMainKit?: boolean
  /** Ignored: leaving the form always returns to the page that opened it. */
  readonly isCancelToReport?: boolean
}
