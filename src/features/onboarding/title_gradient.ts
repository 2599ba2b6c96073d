/** For the titles that greet somebody new: dark enough to be read in the sun. */
export const titleGradient = ['#0A827A', '#0B6A86'] as const
