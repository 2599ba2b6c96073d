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
  readonly x: number
  readonly y: number
  /** Distance of the arrow from the left edge of the bubble. */
  readonly arrowX: number
  readonly isBelow: boolean
}

export const ARROW: Size = { width: 18, height: 9 }
export const BUBBLE_RADIUS = 8
/** Space between the highlighted area and the bubble, including the arrow. */
const DISTANCE = 24
/** Minimum space for the bubble, even if its text is short. */
const MIN_ROOM = 120
const TARGET_PADDING = 6

export function highlightAround({ x, y, width, height }: Rectangle): Rectangle {
  return {
    x: x - TARGET_PADDING,
    y: y - TARGET_PADDING,
    width: width + 2 * TARGET_PADDING,
    height: height + 2 * TARGET_PADDING,
  }
}

/** Places the bubble above or below the highlighted area, but always inside `area`. */
export function placeBubble(highlight: Rectangle, bubble: Size, area: Rectangle): Placement {
  const center = highlight.x + highlight.width / 2
  const x = clamp(center - bubble.width / 2, area.x, area.x + area.width - bubble.width)

  const needed = Math.max(MIN_ROOM, bubble.height + DISTANCE)
  const roomAbove = highlight.y - area.y
  const roomBelow = area.y + area.height - highlight.y - highlight.height
  const isBelow = roomBelow >= needed || roomAbove < needed
  const y = isBelow ? highlight.y + highlight.height + DISTANCE : highlight.y - DISTANCE - bubble.height

  return {
    x,
    y: clamp(y, area.y, area.y + area.height - bubble.height),
    arrowX: clamp(center - ARROW.width / 2 - x, BUBBLE_RADIUS, bubble.width - ARROW.width - BUBBLE_RADIUS),
    isBelow,
  }
}

/** Returns an SVG path that covers the page except for the highlighted area. */
export function shadePath({ width, height }: Size, highlight: Rectangle): string {
  const radius = Math.min(highlight.width, highlight.height) / 2
  const [straightX, straightY] = [highlight.width - 2 * radius, highlight.height - 2 * radius]
  const corner = (x: number, y: number) => `a${radius},${radius} 0 0 1 ${x * radius},${y * radius}`
  return [
    `M0,0h${width}v${height}h${-width}z`,
    `M${highlight.x + radius},${highlight.y}h${straightX}${corner(1, 1)}v${straightY}${corner(-1, 1)}`,
    `h${-straightX}${corner(-1, -1)}v${-straightY}${corner(1, -1)}z`,
  ].join('')
}
