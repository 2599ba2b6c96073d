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

/** Width divided by height, by URL. Without it, the feed would move each time a picture loads again. */
const ratios = new Map<string, number>()

function Picture({ url, borderRadius = 0, ref }: ImageProps) {
  const [hasFailed, setHasFailed] = useState(false)
  const [aspectRatio, setAspectRatio] = useState(ratios.get(url) ?? 16 / 9)
  if (hasFailed) return null

  function adoptRatio(ratio: number): void {
    ratios.set(url, ratio)
    setAspectRatio(ratio)
  }
  return (
    <View ref={ref} style={[styles.picture, { aspectRatio, borderRadius }]}>
      <NetworkImage
        url={url}
        width="100%"
        height="100%"
        borderRadius={borderRadius}
        placeholder={null}
        onFailed={() => setHasFailed(true)}
        onRatio={adoptRatio}
      />
    </View>
  )
}

interface VideoProps {
  readonly feed: Feed
  readonly borderRadius?: number
  readonly positions?: Map<string, number>
}

export function YoutubePlayerWidget({ feed: { id, type, youtubeId }, ...player }: VideoProps) {
  const isPlaying = useRef(false)
  function onState(state: VideoState): void {
    if (state === 'playing' && !isPlaying.current) void analyticsRepository.logVideoPlayed(String(id), type ?? '')
    if (state === 'playing') isPlaying.current = true
    if (state === 'paused') isPlaying.current = false
  }
  return youtubeId && <VideoPlayer videoId={youtubeId} onState={onState} {...player} />
}

const styles = StyleSheet.create({ picture: { width: '100%', backgroundColor: colors.field } })
