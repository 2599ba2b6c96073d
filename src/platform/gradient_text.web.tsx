import type { GradientPaintProps } from './gradient_text'

/** The text itself must be transparent. */
export function GradientPaint({ colors, children }: GradientPaintProps) {
  return (
    <div
      style={{
        display: 'flex',
        flexDirection: 'column',
        backgroundImage: `linear-gradient(to right, ${colors.join(', ')})`,
        backgroundClip: 'text',
        WebkitBackgroundClip: 'text',
      }}
    >
      {children}
    </div>
  )
}
