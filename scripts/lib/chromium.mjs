import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { run } from './run.mjs'

/** Returns the path of the installed Chromium. If it is undefined, Playwright uses its own browser. */
export function findChromium() {
  const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find((file) => existsSync(file))
}

export async function installChromium() {
  if (findChromium()) return { isGood: true, log: '' }
  const fonts = 'fonts-noto-core fonts-noto-cjk'
  // Older Debian releases have no package `chromium-headless-shell`.
  const install = `apt-get install -y chromium-headless-shell ${fonts} || apt-get install -y chromium ${fonts}`
  const debian = `apt-get update && (${install})`
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    const result = await run(debian, { DEBIAN_FRONTEND: 'noninteractive' })
    if (result.isGood) return result
  }
  const result = await run('playwright install --only-shell chromium')
  if (result.isGood) return result
  return { isGood: false, log: `${result.log}\nThe journeys need Chromium. On Debian: sudo sh -c '${debian}'` }
}
