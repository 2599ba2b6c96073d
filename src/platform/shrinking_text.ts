/**
 * Returns properties for a `Text`. They reduce the font size if the text is too long for its line, but at most to half.
 */
export const useShrinkingText = (isOn: boolean, _fontSize: number) => (isOn ? shrinking : undefined)

const shrinking = { adjustsFontSizeToFit: true, minimumFontScale: 0.5 } as const
