export interface PhotoSize {
  readonly width: number
  readonly height: number
}

/** A part of a photo, in pixels. */
export interface PhotoPart extends PhotoSize {
  readonly originX: number
  readonly originY: number
}

/** In pixels: enough for any screen, and to read a small text. */
export const LONGEST_SIDE = 2048
