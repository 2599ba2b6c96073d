module.exports = (api) => {
  // Jest runs its files as scripts, which can't load a module on demand.
  const plugins = api.env('test') ? ['@babel/plugin-transform-dynamic-import'] : []
  return { presets: ['babel-preset-expo'], plugins }
}
