import { lazy, type Ref, Suspense, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { Button } from '../button'
import { Text } from '../text'
import { colors, space } from '../theme'

export type VideoState = 'unstarted' | 'ended' | 'playing' | 'paused' | 'buffering' | 'cued'

export interface VideoHandle {
  pause(): void
}

interface VideoPlayerProps {
  readonly videoId: string
  readonly onState?: (state: VideoState) => void
  readonly borderRadius?: number
  readonly ref?: Ref<VideoHandle>
}

/** Most pages that may show a video have none. */
const VideoPage = lazy(() => import('./video_page').then((file) => ({ default: file.VideoPage })))

/** A video of the service where the operator keeps them, as wide as its place. It begins when it is tapped. */
export const VideoPlayer = (properties: VideoPlayerProps) => <OneVideo key={properties.videoId} {...properties} />

function OneVideo({ videoId, onState, borderRadius, ref }: VideoPlayerProps) {
  const { t } = useTranslation()
  const [status, setStatus] = useState<'loading' | 'ready' | 'failed'>('loading')
  const [attempt, setAttempt] = useState(1)

  function tryAgain(): void {
    setStatus('loading')
    setAttempt(attempt + 1)
  }

  return (
    <View style={[styles.frame, { borderRadius }]} testID="video_player">
      <Suspense>
        <VideoPage key={attempt} ref={ref} videoId={videoId} onState={onState} onStatus={setStatus} />
      </Suspense>
      {status !== 'ready' && (
        <View style={styles.cover}>
          {status === 'loading' ? (
            <ActivityIndicator color={colors.primary} accessibilityLabel={t('dialog.pleaseWait')} />
          ) : (
            <>
              <Text centred>{t('error.loadFailed')}</Text>
              <Button label={t('app.tryAgain')} kind="outlined" onPress={tryAgain} />
            </>
          )}
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  frame: { width: '100%', aspectRatio: 16 / 9, overflow: 'hidden' },
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.m,
    padding: space.m,
    backgroundColor: colors.field,
  },
})
