/** Returns props that shrink a long text until it fits into one line. */
export const useShrinkingText = (isOn: boolean, _fontSize: number) => (isOn ? shrinking : undefined)

const shrinking = { adjustsFontSizeToFit: true, minimumFontScale: 0.5 } as const
