import Svg, { Path } from 'react-native-svg'

interface HelixIconProps {
  readonly size: number
  readonly color: string
  readonly strokeWidth: number
}

export function HelixIcon({ size, color, strokeWidth }: HelixIconProps) {
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color}
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden
    >
      <Path d="M6.5 2c0 5 11 5 11 10s-11 5-11 10M17.5 2c0 5-11 5-11 10s11 5 11 10" />
      <Path d="M7.5 4h9M7 10.5h10M7 13.5h10M7.5 20h9" strokeWidth={strokeWidth * 0.8} />
    </Svg>
  )
}
