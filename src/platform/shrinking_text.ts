/** The properties of a text whose letters get smaller where it is too long for its line. */
export const useShrinkingText = (isOn: boolean, _fontSize: number) => (isOn ? shrinking : undefined)

const shrinking = { adjustsFontSizeToFit: true, minimumFontScale: 0.5 } as const
