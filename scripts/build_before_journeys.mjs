import { bundleForBrowser } from './lib/build.mjs'

/** Playwright runs this before the first journey, so that no journey tests an outdated build. */
export default async function buildBeforeJourneys() {
  const { isGood, log } = await bundleForBrowser()
  if (!isGood) throw new Error(`The web build failed:\n${log}`)
}
