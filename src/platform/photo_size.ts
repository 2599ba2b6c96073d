export interface PhotoSize {
  readonly width: number
  readonly height: number
}

export interface PhotoPart extends PhotoSize {
  readonly originX: number
  readonly originY: number
}

/** Maximum width and height of a saved photo, in pixels. Small text stays readable at this size. */
export const LONGEST_SIDE = 2048
