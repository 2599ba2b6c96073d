/** Returns properties for a `Text` that reduces its font size, down to half, if it is too long for its line. */
export const useShrinkingText = (isOn: boolean, _fontSize: number) => (isOn ? shrinking : undefined)

const shrinking = { adjustsFontSizeToFit: true, minimumFontScale: 0.5 } as const
