import { parseArgs } from 'node:util'
import { password } from './data/people'
import { startSandbox } from './server'

const { values } = parseArgs({ options: { port: { type: 'string', default: '0' }, web: { type: 'string' } } })

startSandbox({ port: Number(values.port), webBuild: values.web }).then(({ url }) => {
  console.log(`The operator's servers answer at ${url}. Sign in as member@velmor.example with ${password}.`)
})
