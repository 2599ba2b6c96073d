import { Hono } from 'hono'
import { html, raw } from 'hono/html'

/** Imitates the embedded video player. Every video is an animated picture. */
export const calls = new Hono().get('/video/embed/:id', (c) => {
  const { id } = c.req.param()
  // The real player also refuses requests without a matching `Referer` header.
  const isAllowed = c.req.header('referer')?.startsWith(c.req.query('origin') ?? 'nobody')
  const controls = html`<img src="/cdn/videos/${encodeURIComponent(id)}/hqdefault.jpg" alt="">
<button id="play" aria-label="Play"></button>
<button id="full" aria-label="Full screen">⛶</button>
<progress value="${c.req.query('start') ?? '0'}" max="60"></progress>`
  return c.html(html`<!doctype html>
<html lang="en">
<meta charset="utf-8">
<title>Video</title>
<style>${raw(style)}</style>
${isAllowed ? controls : html`<p>Error 153: player configuration</p>`}
<script>${raw(script)}</script>
</html>`)
})

const style = `
body { margin: 0; height: 100vh; overflow: hidden; color: #fff; background: #000; font: 16px sans-serif }
p { margin: 0; line-height: 100vh; text-align: center }
img { width: 100%; height: 100%; object-fit: cover; animation: film 10s linear infinite paused }
.playing img { animation-play-state: running }
@keyframes film { 50% { transform: scale(1.3) translateX(6%) } }
button { position: absolute; border: 0; color: #fff; background: #000a; font-size: 20px }
#play { inset: 0; margin: auto; width: 68px; height: 48px; border-radius: 14px; background: #f03 }
#play::before { content: '▶' }
.playing #play { opacity: .2 }
.playing #play::before { content: '❚❚' }
#full { right: 8px; bottom: 16px; width: 44px; height: 44px; border-radius: 8px }
progress { position: absolute; bottom: 0; width: 100%; height: 6px; accent-color: #fff }
`

const script = `
const states = { ended: 0, playing: 1, paused: 2 }
const play = document.querySelector('#play')
const progress = document.querySelector('progress')
const subscriptions = new Set()
const say = (event, info) =>
  parent.postMessage(JSON.stringify({ event, info, id: 1 }), new URLSearchParams(location.search).get('origin'))

let state
function enter(next) {
  state = next
  document.body.className = next
  play?.setAttribute('aria-label', next === 'playing' ? 'Pause' : 'Play')
  if (subscriptions.has('onStateChange')) say('onStateChange', states[next])
}
const commands = {
  addEventListener: (name) => subscriptions.add(name),
  playVideo: () => enter('playing'),
  pauseVideo: () => state === 'playing' && enter('paused'),
}

addEventListener('message', ({ source, data }) => {
  if (source !== parent) return
  const { event, func, args } = JSON.parse(data)
  if (event === 'listening') say('initialDelivery', {})
  if (event === 'command') commands[func]?.(...args)
})
play?.addEventListener('click', () => (state === 'playing' ? commands.pauseVideo() : commands.playVideo()))
document.querySelector('#full')?.addEventListener('click', () =>
  document.fullscreenElement ? document.exitFullscreen() : document.documentElement.requestFullscreen())
progress?.addEventListener('click', ({ offsetX }) => {
  progress.value = (offsetX / progress.clientWidth) * progress.max
})
setInterval(() => {
  if (state !== 'playing') return
  progress.value += 0.1
  say('infoDelivery', { currentTime: progress.value })
  if (progress.value < progress.max) return
  progress.value = 0
  enter('ended')
}, 100)
`
