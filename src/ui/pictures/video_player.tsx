import Play from 'lucide-react-native/icons/play'
import { lazy, Suspense, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { build } from '../../session/build_settings'
import { Button } from '../button'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, radius, space } from '../theme'
import { NetworkImage } from './network_image'

export type VideoState = 'unstarted' | 'ended' | 'playing' | 'paused' | 'buffering' | 'cued'

interface VideoPlayerProps {
  readonly videoId: string
  readonly onState?: (state: VideoState) => void
  /** Where to continue videos: seconds by video ID. The player updates them. */
  readonly positions?: Map<string, number>
  readonly borderRadius?: number
}

const VideoPage = lazy(() => import('./video_page').then((file) => ({ default: file.VideoPage })))

export const VideoPlayer = (properties: VideoPlayerProps) => <VideoView key={properties.videoId} {...properties} />

function VideoView({ videoId, onState, positions, borderRadius }: VideoPlayerProps) {
  const { t } = useTranslation()
  const [status, setStatus] = useState<'idle' | 'loading' | 'ready' | 'failed'>('idle')

  return (
    <View style={[styles.frame, { borderRadius }]} testID="video_player">
      {(status === 'loading' || status === 'ready') && (
        <Suspense>
          <VideoPage videoId={videoId} onState={onState} onStatus={setStatus} positions={positions} />
        </Suspense>
      )}
      {status !== 'ready' && (
        <View style={styles.cover}>
          {status !== 'failed' ? (
            <Preview videoId={videoId} isLoading={status === 'loading'} onPress={() => setStatus('loading')} />
          ) : (
            <>
              <Text centered>{t('error.loadFailed')}</Text>
              <Button label={t('app.tryAgain')} kind="outlined" onPress={() => setStatus('loading')} />
            </>
          )}
        </View>
      )}
    </View>
  )
}

interface PreviewProps {
  readonly videoId: string
  readonly isLoading: boolean
  readonly onPress: () => void
}

function Preview({ videoId, isLoading, onPress }: PreviewProps) {
  const { t } = useTranslation()
  const url = `${build().VIDEO_PICTURES_URL}/${encodeURIComponent(videoId)}/hqdefault.jpg`
  return (
    <Tappable
      role="button"
      aria-label={t(isLoading ? 'dialog.pleaseWait' : 'videoPlayer.play')}
      aria-busy={isLoading}
      disabled={isLoading}
      onPress={onPress}
      style={styles.preview}
    >
      <NetworkImage url={url} width="100%" height="100%" placeholder={null} whenFailed={null} />
      <View style={styles.play}>
        {isLoading ? (
          <ActivityIndicator color={colors.onPrimary} aria-hidden />
        ) : (
          <Play size={26} color={colors.onPrimary} fill={colors.onPrimary} aria-hidden style={styles.triangle} />
        )}
      </View>
    </Tappable>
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
  preview: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  play: {
    position: 'absolute',
    width: 64,
    height: 64,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#0F1F1DB3',
  },
  triangle: { marginLeft: 4 }, // makes it look centered
})
