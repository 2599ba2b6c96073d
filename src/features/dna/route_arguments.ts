/** Owner of a new kit: the signed-in member, or another person. */
export type SelectUsing = 'itMe' | 'other'

export interface RegisterKitArguments {
  /** Initial selection in the form. Ignored if `profileId` is set. */
  readonly selectUsing?: SelectUsing
  /** The profile for which the user has opened the form. */
  readonly profileId?: number | null
  /** Links can contain this, but it is ignored. The initial selection depends only on `selectUsing` and `profileId`. */
  readonly isMainKit?: boolean
  /** Links can contain this, but it is ignored. The back button always returns to the page that opened the form. */
  readonly isCancelToReport?: boolean
}
