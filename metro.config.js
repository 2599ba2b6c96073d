const { readdirSync, readFileSync } = require('node:fs')
const { join } = require('node:path')
const { getDefaultConfig } = require('expo/metro-config')

// Live reload may show places that are kept for screens to come; customers may never see one.
if (process.env.VELMOR_ENVIRONMENT === 'PRODUCTION' && process.env.NODE_ENV === 'production') {
  const unfinished = routeFiles().filter((file) => readFileSync(file, 'utf8').includes('notBuilt'))
  if (unfinished.length > 0) throw new Error(`Not ready for production, screens are missing: ${unfinished.join(', ')}`)
}

const config = getDefaultConfig(__dirname)
// The log of a trial build names controllers and events.
config.transformer.minifierConfig = { ...config.transformer.minifierConfig, keep_classnames: true }
// The browser's player of animations.
config.resolver.assetExts.push('wasm')
module.exports = config

function routeFiles() {
  const source = join(__dirname, 'src')
  const files = readdirSync(source, { recursive: true, encoding: 'utf8' })
  return files.filter((file) => file.endsWith('routes.ts')).map((file) => join(source, file))
}
