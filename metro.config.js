const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)
// The log of a trial build names controllers and events.
config.transformer.minifierConfig = { ...config.transformer.minifierConfig, keep_classnames: true }
// The browser's player of animations.
config.resolver.assetExts.push('wasm')
module.exports = config
