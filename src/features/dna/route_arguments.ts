/** For whom a kit is registered. */
export type SelectUsing = 'itMe' | 'other'

export interface RegisterKitArguments {
  /** What the form begins with, unless `profileId` says it. */
  readonly selectUsing?: SelectUsing
  /** The profile from whose pages the form is opened. */
  readonly profileId?: number | null
  /** Ignored: `selectUsing` and `profileId` decide whose data the form starts with. */
  readonly isMainKit?: boolean
  /** Ignored: leaving the form always returns to the page that opened it. */
  readonly isCancelToReport?: boolean
}
