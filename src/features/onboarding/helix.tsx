import { Animated, View } from 'react-native'
import Svg, { G, Line, Path } from 'react-native-svg'
import { useLoopingAnimation } from '../../ui/motion'

interface HelixProps {
  readonly width: number
  readonly height: number
}

/** Animated DNA strand. The drawing moves up, so that the strand seems to rotate. */
export function Helix({ width, height }: HelixProps) {
  const turn = useLoopingAnimation('turn', 9000)
  const halfTurn = width * 1.15
  const halfTurns = Math.ceil(height / halfTurn) + 2
  const translateY = turn.interpolate({ inputRange: [0, 1], outputRange: [0, -2 * halfTurn] })
  return (
    <View style={{ width, height, overflow: 'hidden' }} aria-hidden>
      <Animated.View style={{ transform: [{ translateY }] }}>
        <Svg width={width} height={halfTurns * halfTurn} viewBox={`-60 0 120 ${halfTurns * HALF_TURN}`}>
          {Array.from({ length: halfTurns }, (_, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the drawing never changes
            <G key={index} y={index * HALF_TURN}>
              <HalfTurn isOdd={index % 2 === 1} />
            </G>
          ))}
        </Svg>
      </Animated.View>
    </View>
  )
}

const HALF_TURN = 138
const AMPLITUDE = 46
/** With this value, the Bézier curve looks like a sine wave. */
const CONTROL_DISTANCE = HALF_TURN * 0.3642

const strands = [
  { near: '#0B8A82', far: '#A9DAD4' },
  { near: '#FF7A59', far: '#FFD2C5' },
] as const

function HalfTurn({ isOdd }: { readonly isOdd: boolean }) {
  const [front, back] = isOdd ? [strands[1], strands[0]] : strands
  return (
    <>
      {[0.12, 0.25, 0.38, 0.62, 0.75, 0.88].map((part) => {
        const x = AMPLITUDE * Math.cos(Math.PI * part)
        const y = HALF_TURN * part
        return (
          <G key={part} strokeWidth={5} strokeLinecap="round">
            <Line x1={-x} y1={y} x2={0} y2={y} stroke={front.far} />
            <Line x1={0} y1={y} x2={x} y2={y} stroke={back.far} />
          </G>
        )
      })}
      <Path d={crossing(AMPLITUDE)} stroke={back.far} {...strand} />
      <Path d={crossing(-AMPLITUDE)} stroke={front.near} {...strand} />
    </>
  )
}

const strand = { strokeWidth: 11, strokeLinecap: 'round', fill: 'none' } as const

const crossing = (from: number): string =>
  `M${from} 0C${from} ${CONTROL_DISTANCE} ${-from} ${HALF_TURN - CONTROL_DISTANCE} ${-from} ${HALF_TURN}`
