import { password } from './data/people'
import { startSandbox } from './server'

startSandbox({ port: Number(process.env.PORT ?? 0) }).then(({ url }) => {
  console.log(`The operator's servers answer at ${url}. Sign in as member@velmor.example with ${password}.`)
})
