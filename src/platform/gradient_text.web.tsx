import type { GradientPaintProps } from './gradient_text'

/** The text must have the color `transparent`, because the gradient is behind it. */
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
