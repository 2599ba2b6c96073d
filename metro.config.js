const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)
// The log of staging builds contains the names of controllers and events.
config.transformer.minifierConfig = { ...config.transformer.minifierConfig, keep_classnames: true }
// Runs modules when they are first used, so that the first screen appears sooner.
config.transformer.getTransformOptions = async () => ({ transform: { inlineRequires: true } })
// In the browser, the animation player and the code reader are WebAssembly files.
config.resolver.assetExts.push('wasm')
module.exports = config
