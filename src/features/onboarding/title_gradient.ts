import { colors } from '../../ui/theme'

/** For the titles that greet somebody new: dark enough to be read in the sun. */
export const titleGradient = [colors.primary, '#0B6A86'] as const
