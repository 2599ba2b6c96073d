const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)
// Keep class names, because they appear in the log of staging builds.
config.transformer.minifierConfig = { ...config.transformer.minifierConfig, keep_classnames: true }
// Load each module when it is first used, so that the first screen appears sooner.
config.transformer.getTransformOptions = async () => ({ transform: { inlineRequires: true } })
// In the browser, the animation player and the barcode reader need WebAssembly files.
config.resolver.assetExts.push('wasm')
module.exports = config
