/** Owner of a new kit: the signed-in member, or another person. */
export type SelectUsing = 'itMe' | 'other'

export interface RegisterKitArguments {
  /** Initial selection in the form. Ignored if `profileId` is set. */
  readonly selectUsing?: SelectUsing
  /** The profile for which the user has opened the form. */
  readonly profileId?: number | null
  /** Has no effect, but links and other screens pass it. */
  readonly isMainKit?: boolean
  /** Has no effect, but links and other screens pass it. */
  readonly isCancelToReport?: boolean
}
