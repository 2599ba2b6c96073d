export interface PhotoSize {
  readonly width: number
  readonly height: number
}

/** A part of a photo, in pixels. */
export interface PhotoPart extends PhotoSize {
  readonly originX: number
  readonly originY: number
}

/** The longest side in pixels: enough for any screen, and to read a small text. */
export const LARGE = 2048
/** Enough for a blurred ground. */
export const SMALL = 480
