const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)
// Don't shorten class names, because the log of staging builds contains the class names of controllers and events.
config.transformer.minifierConfig = { ...config.transformer.minifierConfig, keep_classnames: true }
// Run each module only when it is first used, so that the first screen appears sooner.
config.transformer.getTransformOptions = async () => ({ transform: { inlineRequires: true } })
// Include WebAssembly files: in the browser, the animation player and the barcode reader need them.
config.resolver.assetExts.push('wasm')
module.exports = config
