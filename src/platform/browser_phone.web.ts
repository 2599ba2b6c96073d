/* Makes the simulated phone available to tests as `window.phone`. Import this file before all other code. */
import { type Phone, type PhoneSettings, phone } from './phone'

declare global {
  interface Window {
    phone: Phone & { restart(): void }
  }
}

const STORAGE_KEY = 'velmor.phone'

const address = new URL(location.href)
const push = address.searchParams.get('push')
phone.set({ locale: navigator.language })
phone.launchWith({ push: push && JSON.parse(push), link: address.searchParams.get('link') })

// A reload must not change the settings of the phone.
const storage = findStorage()
const saved = storage?.getItem(STORAGE_KEY)
if (saved) {
  const { settings, isOffline }: { settings: PhoneSettings; isOffline: boolean } = JSON.parse(saved)
  phone.set(settings)
  phone.offline(isOffline)
}
phone.on('changed', () => {
  storage?.setItem(STORAGE_KEY, JSON.stringify({ settings: phone.settings, isOffline: phone.isOffline }))
})

window.phone = Object.assign(phone, { restart })
blockRequestsWhenOffline()
adaptStyles()

function adaptStyles(): void {
  const style = document.createElement('style')
  style.textContent = `
    /* By default, browsers shrink icons next to a long text. */
    svg { flex-shrink: 0 }
    /* React Navigation removes covered pages from the layout. Lists would then lose their scroll position. */
    [aria-hidden=true][style*="display: none"] { display: flex !important; visibility: hidden }
  `
  document.head.append(style)
}

/** If the browser blocks cookies, `sessionStorage` throws an error. */
function findStorage(): Storage | null {
  try {
    return sessionStorage
  } catch {
    return null
  }
}

/** Restarts the app without a link or push message. */
function restart(): void {
  address.searchParams.delete('push')
  address.searchParams.delete('link')
  history.replaceState(null, '', address)
  location.reload()
}

function blockRequestsWhenOffline(): void {
  const unreachableUrl = 'http://127.0.0.1:9/'
  const urlToRequest = (url: string | URL): string => {
    const { href, origin } = new URL(url, location.href)
    return phone.isOffline && origin !== location.origin ? unreachableUrl : href
  }

  const { open } = XMLHttpRequest.prototype
  XMLHttpRequest.prototype.open = function (
    method: string,
    url: string | URL,
    isAsync?: boolean,
    user?: string | null,
    password?: string | null,
  ) {
    open.call(this, method, urlToRequest(url), isAsync ?? true, user, password)
  }
  const { fetch } = window
  window.fetch = (target, options) =>
    target instanceof Request ? fetch(urlToRequest(target.url), target) : fetch(urlToRequest(target), options)
}
