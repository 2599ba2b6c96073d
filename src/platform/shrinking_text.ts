/**
 * Returns props for a `Text`. If the text is too long for one line, they reduce its font size, but not below half of
 * the normal size.
 */
export const useShrinkingText = (isOn: boolean, _fontSize: number) => (isOn ? shrinking : undefined)

const shrinking = { adjustsFontSizeToFit: true, minimumFontScale: 0.5 } as const
