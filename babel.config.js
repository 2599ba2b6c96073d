module.exports = (api) => {
  // Jest does not support `import()`, so this plugin replaces it with `require`.
  const plugins = api.env('test') ? ['@babel/plugin-transform-dynamic-import'] : []
  return { presets: ['babel-preset-expo'], plugins }
}
