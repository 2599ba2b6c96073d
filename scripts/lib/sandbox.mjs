import { require } from 'tsx/cjs/api'

// Node can't load TypeScript files without tsx.
export const { startSandbox } = require('../../sandbox/server.ts', import.meta.url)
export const { buildSettings } = require('../../sandbox/build_settings.ts', import.meta.url)
require('../../sandbox/replies.ts', import.meta.url).keepOrderOfLists()
const { accountsToTry, password } = require('../../sandbox/data/people.ts', import.meta.url)

export function printAccounts(app) {
  console.log(`\n  Sign in with the password ${password} as`)
  for (const [email, description] of Object.entries(accountsToTry[app])) {
    console.log(`  ${email.padEnd(28)}${description}`)
  }
}
