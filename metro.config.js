const { readdirSync, readFileSync } = require('node:fs')
const { join } = require('node:path')
const { getDefaultConfig } = require('expo/metro-config')

// Live reload may show unfinished screens; what is bundled for customers may not.
if (process.env.VELMOR_ENVIRONMENT === 'PRODUCTION' && process.env.NODE_ENV === 'production') {
  const unfinished = ['src/features', 'src/app']
    .flatMap((folder) =>
      readdirSync(join(__dirname, folder), { recursive: true, encoding: 'utf8' }).map((file) => join(folder, file)),
    )
    .filter((file) => file.endsWith('routes.ts') && readFileSync(join(__dirname, file), 'utf8').includes('notBuilt'))
  if (unfinished.length > 0)
    throw new Error(`Not ready for production: screens are still to be built in ${unfinished.join(', ')}`)
}

module.exports = getDefaultConfig(__dirname)
