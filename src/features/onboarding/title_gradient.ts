import { colors } from '../../ui/theme'

/** These colors are dark enough to be readable in sunlight. */
export const titleGradient = [colors.primary, '#0B6A86'] as const
