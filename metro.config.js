const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)
// The log of a trial build names controllers and events.
config.transformer.minifierConfig = { ...config.transformer.minifierConfig, keep_classnames: true }
// What the first screen does not need is not run before it.
config.transformer.getTransformOptions = async () => ({ transform: { inlineRequires: true } })
// The browser's player of animations.
config.resolver.assetExts.push('wasm')
module.exports = config
