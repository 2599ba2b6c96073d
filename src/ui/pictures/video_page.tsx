import { useEffect, useRef, useState } from 'react'
import { allowLandscape, lockPortrait } from '../../platform/screen'
import { type PageCall, type WebPage, WebView } from '../../platform/web_view'
import { build } from '../../session/build_settings'
import { launchUrl } from '../../state/launch_url'
import { logError } from '../../telemetry/error_log'
import { useIsInFront } from '../navigation/in_front'
import type { VideoState } from './video_player'

interface VideoPageProps {
  readonly videoId: string
  readonly onState?: (state: VideoState) => void
  readonly onStatus: (status: 'ready' | 'failed') => void
}

/**
 * The service's player, in a page that stands between it and the app. It begins to play by itself, and rests while it is
 * out of sight.
 */
export function VideoPage({ videoId, onState, onStatus }: VideoPageProps) {
  const [page] = useState(() => pageWith(videoId))
  const command = useRef((_: string) => {})
  const [isFullScreen, setIsFullScreen] = useState(false)
  const [isPlaying, setIsPlaying] = useState(false)
  const isInFront = useIsInFront()
  useEffect(() => {
    if (isPlaying && !isInFront) command.current('pauseVideo')
  }, [isPlaying, isInFront])
  useEffect(() => {
    if (!isFullScreen) return
    allowLandscape().catch(logError)
    return () => void lockPortrait().catch(logError)
  }, [isFullScreen])

  function answer({ name, values: [value] }: PageCall): unknown {
    if (name === 'Status') onStatus(value === 'ready' ? 'ready' : 'failed')
    const state = name === 'State' && states[Number(value)]
    if (state) {
      setIsPlaying(state === 'playing')
      if (state === 'ended') reached.delete(videoId)
      onState?.(state)
    }
    if (name === 'Second') reached.set(videoId, Number(value))
    if (name === 'FullScreen') setIsFullScreen(value === true)
    // The page waits until there is one.
    if (name === 'NextCommand')
      return new Promise<string>((resolve) => {
        command.current = resolve
      })
    return null
  }

  return (
    <WebView
      page={page}
      onCall={answer}
      onNavigation={({ url }) => void launchUrl(url)}
      onProgress={() => {}}
      onFailed={() => onStatus('failed')}
      canZoom={false}
      canPlayAtOnce
    />
  )
}

/** The second up to which each video was played. A long list drops the players that are far from the screen. */
const reached = new Map<string, number>()

/** The numbers that the player gives to its states. */
const states: Readonly<Record<number, VideoState>> = {
  [-1]: 'unstarted',
  0: 'ended',
  1: 'playing',
  2: 'paused',
  3: 'buffering',
  5: 'cued',
}

const parameters = {
  autoplay: '0',
  mute: '0',
  controls: '1',
  playsinline: '0',
  enablejsapi: '1',
  fs: '1',
  rel: '1',
  iv_load_policy: '3',
  cc_load_policy: '1',
  cc_lang_pref: 'en',
  disablekb: '1',
  color: 'white',
  hl: 'en',
  loop: '0',
}

/** The player speaks only to a page around it, and plays only where that page has an address. */
function pageWith(videoId: string): WebPage {
  const { VIDEO_URL } = build()
  const id = encodeURIComponent(videoId)
  const start = String(reached.get(videoId) ?? 0)
  const query = new URLSearchParams({ ...parameters, start, origin: new URL(VIDEO_URL).origin })
  const html = `<!doctype html>
<meta name="viewport" content="width=device-width, initial-scale=1">
<style>
  html, body { height: 100%; margin: 0; background: #000 }
  iframe { display: block; width: 100%; height: 100%; border: 0 }
</style>
<iframe src="${VIDEO_URL}/embed/${id}?${query}" title="video"
  allow="autoplay; encrypted-media" allowfullscreen referrerpolicy="strict-origin-when-cross-origin"></iframe>
<script>${script}</script>`
  return { url: `${VIDEO_URL}/?v=${id}`, html }
}

const script = `
const frame = document.querySelector('iframe')
const app = new Promise((resolve) => {
  if (window.velmorApp) resolve(window.velmorApp)
  else addEventListener('velmorAppReady', () => resolve(window.velmorApp))
})
const tell = async (name, value) => (await app).callHandler(name, value)
const send = (message) => frame.contentWindow.postMessage(JSON.stringify({ id: 1, channel: 'widget', ...message }), '*')

let isPlaying = false
let second = 0

// The player does not say when it begins to listen.
let isHeard = false
const greeting = setInterval(send, 250, { event: 'listening' })
const giveUp = () => isHeard || tell('Status', 'failed')
frame.addEventListener('load', () => setTimeout(giveUp, 4000))
setTimeout(giveUp, 15000)

addEventListener('message', ({ source, data }) => {
  if (source !== frame.contentWindow) return
  if (!isHeard) {
    isHeard = true
    clearInterval(greeting)
    send({ event: 'command', func: 'addEventListener', args: ['onStateChange'] })
    send({ event: 'command', func: 'playVideo', args: [] })
    tell('Status', 'ready')
  }
  const { event, info } = JSON.parse(data)
  if (event === 'onStateChange') {
    isPlaying = info === 1
    tell('State', info)
  }
  if (event !== 'infoDelivery' || !isPlaying || !info?.currentTime) return
  const now = Math.floor(info.currentTime)
  if (now !== second) tell('Second', second = now)
})
document.addEventListener('fullscreenchange', () => tell('FullScreen', document.fullscreenElement !== null))

const obey = async () => {
  for (;;) send({ event: 'command', func: await tell('NextCommand'), args: [] })
}
obey()`
