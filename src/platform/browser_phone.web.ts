/*
 * Puts the phone's stand-in into the browser's window, for tests and for people who try things out. It must be
 * there before anything else of the app runs.
 */
import { type Phone, type PhoneSettings, phone } from './phone'

declare global {
  interface Window {
    phone: Phone & { restart(): void }
  }
}

const KEPT = 'velmor.phone'

const address = new URL(location.href)
const push = address.searchParams.get('push')
phone.set({ locale: navigator.language })
phone.launchWith({ push: push && JSON.parse(push), link: address.searchParams.get('link') })

// A phone stays the same when the app is closed and opened again.
const store = findStore()
const kept = store?.getItem(KEPT)
if (kept) {
  const { settings, isOffline }: { settings: PhoneSettings; isOffline: boolean } = JSON.parse(kept)
  phone.set(settings)
  phone.offline(isOffline)
}
phone.on('changed', () => {
  store?.setItem(KEPT, JSON.stringify({ settings: phone.settings, isOffline: phone.isOffline }))
})

window.phone = Object.assign(phone, { restart })
cutOffWhenOffline()
keepSizeOfIcons()

/** A long text beside an icon does not make it smaller on phones, either. */
function keepSizeOfIcons(): void {
  const style = document.createElement('style')
  style.textContent = 'svg { flex-shrink: 0 }'
  document.head.append(style)
}

/** Browsers that block cookies have none. */
function findStore(): Storage | null {
  try {
    return sessionStorage
  } catch {
    return null
  }
}

/** The app is killed and opened anew, by its icon. */
function restart(): void {
  address.searchParams.delete('push')
  address.searchParams.delete('link')
  history.replaceState(null, '', address)
  location.reload()
}

/** Without a network only the app's own files load; a call to anybody else fails as it would on a phone. */
function cutOffWhenOffline(): void {
  const nowhere = 'http://127.0.0.1:9/'
  const reachable = (url: string | URL): string => {
    const { href, origin } = new URL(url, location.href)
    return phone.isOffline && origin !== location.origin ? nowhere : href
  }

  const { open } = XMLHttpRequest.prototype
  XMLHttpRequest.prototype.open = function (
    method: string,
    url: string | URL,
    isAsync?: boolean,
    user?: string | null,
    password?: string | null,
  ) {
    open.call(this, method, reachable(url), isAsync ?? true, user, password)
  }
  const { fetch } = window
  window.fetch = (target, options) =>
    target instanceof Request ? fetch(reachable(target.url), target) : fetch(reachable(target), options)
}
