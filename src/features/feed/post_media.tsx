import { type Ref, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { NetworkImage } from '../../ui/pictures/network_image'
import { VideoPlayer, type VideoState } from '../../ui/pictures/video_player'
import { colors } from '../../ui/theme'
import type { Feed } from './feed'

interface ImageProps {
  readonly url: string
  readonly borderRadius?: number
  readonly ref?: Ref<View>
}

/** Renders nothing if the URL is empty or the picture can't be loaded. */
export const ImageWidget = (properties: ImageProps) =>
  properties.url !== '' && <Picture key={properties.url} {...properties} />

function Picture({ url, borderRadius = 0, ref }: ImageProps) {
  const [hasFailed, setHasFailed] = useState(false)
  if (hasFailed) return null
  return (
    <View ref={ref} style={[styles.picture, { borderRadius }]}>
      <NetworkImage
        url={url}
        width="100%"
        height="100%"
        borderRadius={borderRadius}
        placeholder={null}
        onFailed={() => setHasFailed(true)}
      />
    </View>
  )
}

interface VideoProps {
  readonly feed: Feed
  readonly borderRadius?: number
}

export function YoutubePlayerWidget({ feed: { id, type, youtubeId }, borderRadius }: VideoProps) {
  const isPlaying = useRef(false)
  function onState(state: VideoState): void {
    if (state === 'playing' && !isPlaying.current) void analyticsRepository.logVideoPlayed(String(id), type ?? '')
    if (state === 'playing') isPlaying.current = true
    if (state === 'paused') isPlaying.current = false
  }
  return youtubeId && <VideoPlayer videoId={youtubeId} onState={onState} borderRadius={borderRadius} />
}

const styles = StyleSheet.create({ picture: { width: '100%', aspectRatio: 16 / 9, backgroundColor: colors.field } })
