/** For whom a kit is registered. */
export type SelectUsing = 'itMe' | 'other'

export interface RegisterKitArguments {
  /** What the form begins with, unless `profileId` says it. */
  readonly selectUsing?: SelectUsing
  /** The profile from whose pages the form is opened. */
  readonly profileId?: number | null
  /** The kit is for the member; `selectUsing` and `profileId` say for whom the form begins. */
  readonly isMainKit?: boolean
  /** Some openers say that leaving the form leads back to the reports: it always leads back to its opener. */
  readonly isCancelToReport?: boolean
}
