import { bundleForBrowser } from './lib/build.mjs'

export default async function buildBeforeJourneys() {
  const { isGood, log } = await bundleForBrowser()
  if (!isGood) throw new Error(`The web build failed:\n${log}`)
}
