import type { GradientPaintProps } from './gradient_text'

/** The text must have the color `transparent`, so that the gradient is visible. */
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
