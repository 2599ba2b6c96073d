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
  readonly positions?: Map<string, number>
}

/** Plays a video in a web view. The video pauses when another page or tab covers it. */
export function VideoPage({ videoId, onState, onStatus, positions }: VideoPageProps) {
  const [page] = useState(() => pageWith(videoId, positions?.get(videoId) ?? 0))
  const sendCommand = useRef((_: string) => {})
  const [isFullScreen, setIsFullScreen] = useState(false)
  const [isPlaying, setIsPlaying] = useState(false)
  const isInFront = useIsInFront()
  useEffect(() => {
    if (isPlaying && !isInFront) sendCommand.current('pauseVideo')
  }, [isPlaying, isInFront])
  useEffect(() => {
    if (!isFullScreen) return
    allowLandscape().catch(logError)
    return () => void lockPortrait().catch(logError)
  }, [isFullScreen])

  function handleCall({ name, values: [value] }: PageCall): unknown {
    if (name === 'Status') onStatus(value === 'ready' ? 'ready' : 'failed')
    const state = name === 'State' && states[Number(value)]
    if (state) {
      setIsPlaying(state === 'playing')
      if (state === 'ended') positions?.delete(videoId)
      onState?.(state)
    }
    if (name === 'Second') positions?.set(videoId, Number(value))
    if (name === 'FullScreen') setIsFullScreen(value === true)
    // The promise resolves when the app has a command for the player, such as "pauseVideo".
    if (name === 'NextCommand')
      return new Promise<string>((resolve) => {
        sendCommand.current = resolve
      })
    return null
  }

  return (
    <WebView
      page={page}
      onCall={handleCall}
      mayNavigate={({ url }) => {
        void launchUrl(url)
        return false
      }}
      onProgress={() => {}}
      onFailed={() => onStatus('failed')}
      canZoom={false}
      canAutoplay
    />
  )
}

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

/** The player must be in an iframe, because it only exchanges messages with a parent page. */
function pageWith(videoId: string, start: number): WebPage {
  const { VIDEO_URL } = build()
  const id = encodeURIComponent(videoId)
  const query = new URLSearchParams({ ...parameters, start: `${start}`, origin: new URL(VIDEO_URL).origin })
  const html = `<!doctype html>
<meta name="viewport" content="width=device-width, initial-scale=1">
<style>
  html, body { height: 100%; margin: 0; background: #000 }
  iframe { display: block; width: 100%; height: 100%; border: 0 }
</style>
<iframe src="${VIDEO_URL}/embed/${id}?${query}" title="video"
  allow="autoplay; encrypted-media" allowfullscreen referrerpolicy="strict-origin-when-cross-origin"></iframe>
<script>${script}</script>`
  // The player refuses to play if the page has no URL.
  return { url: `${VIDEO_URL}/?v=${id}`, html }
}

const script = `
const frame = document.querySelector('iframe')
const app = new Promise((resolve) => {
  if (window.velmorApp) resolve(window.velmorApp)
  else addEventListener('velmorAppReady', () => resolve(window.velmorApp))
})
const callApp = async (name, value) => (await app).callHandler(name, value)
const send = (message) => frame.contentWindow.postMessage(JSON.stringify({ id: 1, channel: 'widget', ...message }), '*')

let isPlaying = false
let second = 0

// The player may not be ready yet, so repeat the first message until the player responds.
let hasResponded = false
const handshake = setInterval(send, 250, { event: 'listening' })
const failWithoutResponse = () => hasResponded || callApp('Status', 'failed')
frame.addEventListener('load', () => setTimeout(failWithoutResponse, 4000))
setTimeout(failWithoutResponse, 15000)

addEventListener('message', ({ source, data }) => {
  if (source !== frame.contentWindow) return
  if (!hasResponded) {
    hasResponded = true
    clearInterval(handshake)
    send({ event: 'command', func: 'addEventListener', args: ['onStateChange'] })
    send({ event: 'command', func: 'playVideo', args: [] })
    callApp('Status', 'ready')
  }
  const { event, info } = JSON.parse(data)
  if (event === 'onStateChange') {
    isPlaying = info === 1
    callApp('State', info)
  }
  if (event !== 'infoDelivery' || !isPlaying || !info?.currentTime) return
  const now = Math.floor(info.currentTime)
  if (now !== second) callApp('Second', second = now)
})
document.addEventListener('fullscreenchange', () => callApp('FullScreen', document.fullscreenElement !== null))

const runCommands = async () => {
  for (;;) send({ event: 'command', func: await callApp('NextCommand'), args: [] })
}
runCommands()`
