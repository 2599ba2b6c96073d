import { clamp } from '../../core/clamp'

export interface Size {
  readonly width: number
  readonly height: number
}

export interface Rectangle extends Size {
  readonly x: number
  readonly y: number
}

export interface Placement {
  /** The upper left corner of the bubble. */
  readonly x: number
  readonly y: number
  /** How far the arrow stands from the bubble's left edge. */
  readonly arrowX: number
  readonly isBelow: boolean
}

export const ARROW: Size = { width: 18, height: 9 }
export const BUBBLE_RADIUS = 8
/** Between the target and the bubble, arrow included. */
const DISTANCE = 24
/** With less room than this a side is too narrow, however little there is to say. */
const LEAST_ROOM = 120
const TARGET_PADDING = 6

/** What stays undimmed: the target, and a little air around it. */
export function holeAround({ x, y, width, height }: Rectangle): Rectangle {
  return {
    x: x - TARGET_PADDING,
    y: y - TARGET_PADDING,
    width: width + 2 * TARGET_PADDING,
    height: height + 2 * TARGET_PADDING,
  }
}

/**
 * Puts the bubble below the hole, or above it where there is room only there; in the middle of it as far as the area
 * allows, which it never leaves.
 */
export function placeBubble(hole: Rectangle, bubble: Size, area: Rectangle): Placement {
  const centre = hole.x + hole.width / 2
  const x = clamp(centre - bubble.width / 2, area.x, area.x + area.width - bubble.width)

  const needed = Math.max(LEAST_ROOM, bubble.height + DISTANCE)
  const roomAbove = hole.y - area.y
  const roomBelow = area.y + area.height - hole.y - hole.height
  const isBelow = roomBelow >= needed || roomAbove < needed
  const y = isBelow ? hole.y + hole.height + DISTANCE : hole.y - DISTANCE - bubble.height

  return {
    x,
    y: clamp(y, area.y, area.y + area.height - bubble.height),
    arrowX: clamp(centre - ARROW.width / 2 - x, BUBBLE_RADIUS, bubble.width - ARROW.width - BUBBLE_RADIUS),
    isBelow,
  }
}

/** The outline of a screen with a round hole in it. */
export function shadePath({ width, height }: Size, hole: Rectangle): string {
  const radius = Math.min(hole.width, hole.height) / 2
  const [straightX, straightY] = [hole.width - 2 * radius, hole.height - 2 * radius]
  const corner = (x: number, y: number) => `a${radius},${radius} 0 0 1 ${x * radius},${y * radius}`
  return [
    `M0,0h${width}v${height}h${-width}z`,
    `M${hole.x + radius},${hole.y}h${straightX}${corner(1, 1)}v${straightY}${corner(-1, 1)}`,
    `h${-straightX}${corner(-1, -1)}v${-straightY}${corner(1, -1)}z`,
  ].join('')
}
