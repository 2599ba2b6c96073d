import { html } from 'hono/html'
import type { AppName } from '../../src/session/build_settings'
import { accountsToTry, password } from '../data/people'

/** On computers, shows the app in the frame of a phone, next to a list of test accounts. */
export function phoneFrameScript(app: AppName): string {
  const page = JSON.stringify(String(framePage(app))).replaceAll('<', '\\u003c')
  return `<script>if (self === top) {
  const desktop = matchMedia('(min-width: 600px) and (not (pointer: coarse))')
  desktop.onchange = () => location.reload()
  // The unclosed <template> disables the rest of this document, so that the app runs only in the frame.
  if (desktop.matches) document.write(${page} + '<template>')
}</script>`
}

function framePage(app: AppName) {
  const name = app === 'care' ? 'Velmor Care' : 'Velmor'
  const accounts = Object.entries(accountsToTry[app]).map(
    ([email, shows]) => html`<dt><button class="copy">${email}</button></dt><dd>${shows}</dd>`,
  )
  return html`<title>${name}</title>
<style>
  body { box-sizing: border-box; height: 100vh; margin: 0; padding: 0 16px; display: flex; justify-content: center;
    align-items: center; gap: 4vw; overflow: hidden; color: #14211f; background: #e3f3f0; font: 16px/1.5 system-ui, sans-serif }
  iframe { flex: none; width: 390px; height: 844px; border: 12px solid #14211f; border-radius: 48px; background: #fff }
  aside { width: 340px; max-height: 100%; overflow: auto; overflow-wrap: anywhere }
  dd { margin: 0 0 16px }
  button { padding: 8px 20px; border: 0; border-radius: 12px; color: #fff; background: #0a7870; font: inherit; cursor: pointer }
  .copy { padding: 0; color: #0a7870; background: none; font-weight: bold; text-align: start }
</style>
<iframe title="${name}"></iframe>
<aside>
  <button onclick="phone.back()">‹ Back</button>
  <p>Sign in with the password <button class="copy">${password}</button> as:</p>
  <dl>${accounts}</dl>
  <p role="status">Click an address or the password to copy it.</p>
</aside>
<script>
  const app = document.querySelector('iframe')
  app.src = location.href
  // Developers can use window.phone in the browser's console.
  Object.defineProperty(window, 'phone', { get: () => app.contentWindow.phone })
  onresize = () => { app.style.scale = Math.min(1, innerHeight / 900) }
  onresize()
  const aside = document.querySelector('aside')
  // Keeps the focus in the app, so that users can paste the copied text immediately.
  aside.onmousedown = (event) => event.preventDefault()
  aside.onclick = async ({ target }) => {
    if (target.className !== 'copy') return
    await navigator.clipboard.writeText(target.textContent)
    aside.querySelector('[role=status]').textContent = 'Copied: ' + target.textContent
  }
</script>`
}
