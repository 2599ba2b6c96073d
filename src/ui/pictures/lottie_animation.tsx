import type { AnimationObject } from 'lottie-react-native'
import { lazy, type ReactNode, Suspense, useState } from 'react'
import { View } from 'react-native'

const Player = lazy(() => import('../../platform/lottie').then((file) => ({ default: file.LottieView })))

interface LottieAnimationProps {
  readonly source: string | AnimationObject
  readonly width: number
  readonly height: number
  readonly loop?: boolean
  readonly placeholder?: ReactNode
  readonly whenFailed?: ReactNode
}

export function LottieAnimation({
  source,
  width,
  height,
  loop = true,
  placeholder,
  whenFailed = placeholder,
}: LottieAnimationProps) {
  const [status, setStatus] = useState<'loading' | 'playing' | 'failed'>('loading')
  return (
    <View
      style={{ width, height }}
      accessibilityElementsHidden
      importantForAccessibility="no-hide-descendants"
      aria-hidden
    >
      {status === 'loading' && placeholder}
      {status === 'failed' && whenFailed}
      {status !== 'failed' && (
        <Suspense>
          <Player
            source={typeof source === 'string' ? { uri: source } : source}
            autoPlay
            loop={loop}
            resizeMode="contain"
            style={{ position: 'absolute', width, height }}
            webStyle={{ position: 'absolute', width, height }}
            onAnimationLoaded={() => setStatus('playing')}
            onAnimationFailure={() => setStatus('failed')}
          />
        </Suspense>
      )}
    </View>
  )
}
