import icons from 'feather-icons/dist/icons.json'

/** The Feather font holds its icons in the order of their names, from here on. */
const FIRST_CODE_POINT = 0xe900
const drawings = Object.entries(icons)
  .sort(([one], [other]) => (one < other ? -1 : 1))
  .map(([, drawing]) => drawing)

/** The icon that the server names by its place in the Feather font, as parts of an SVG. */
export const featherDrawing = (codePoint: number): string | undefined => drawings[codePoint - FIRST_CODE_POINT]
