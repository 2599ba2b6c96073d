import icons from 'feather-icons/dist/icons.json'

/** The Feather font contains the icons in alphabetical order, starting at this code point. */
const FIRST_CODE_POINT = 0xe900
const drawings = Object.entries(icons)
  .sort(([nameA], [nameB]) => (nameA < nameB ? -1 : 1))
  .map(([, drawing]) => drawing)

export const featherDrawing = (codePoint: number): string | undefined => drawings[codePoint - FIRST_CODE_POINT]
