import type { GradientPaintProps } from './gradient_text'

/** Shows the gradient as the background of the text, so the text itself must have the color `transparent`. */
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
