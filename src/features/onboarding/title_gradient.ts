import { colors } from '../../ui/theme'

/** Dark enough to be readable in sunlight. */
export const titleGradient = [colors.primary, '#0B6A86'] as const
