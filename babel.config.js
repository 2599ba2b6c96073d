module.exports = (api) => {
  // Jest can't run `import()`, so replace it with `require`.
  const plugins = api.env('test') ? ['@babel/plugin-transform-dynamic-import'] : []
  return { presets: ['babel-preset-expo'], plugins }
}
