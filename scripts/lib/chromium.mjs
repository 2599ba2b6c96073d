import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { run } from './run.mjs'

/** The Chromium on this machine's PATH; undefined without one: playwright then takes its own. */
export function findChromium() {
  const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find((file) => existsSync(file))
}

/** Sees to it that there is a Chromium, and on Debian the fonts for Thai and Chinese with it. */
export async function installChromium() {
  if (findChromium()) return { isGood: true, log: '' }
  const debian = 'apt-get update && apt-get install -y chromium fonts-noto-core fonts-noto-cjk'
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    const result = await run(debian, { DEBIAN_FRONTEND: 'noninteractive' })
    if (result.isGood) return result
  }
  const result = await run('playwright install chromium')
  if (result.isGood) return result
  return { isGood: false, log: `${result.log}\nThe journeys need Chromium. On Debian: sudo sh -c '${debian}'` }
}
