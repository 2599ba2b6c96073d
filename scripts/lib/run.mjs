import { spawn } from 'node:child_process'
import { delimiter } from 'node:path'
import { stripVTControlCharacters } from 'node:util'

/** Runs a shell command. The command can be an installed package, such as `jest`. */
export function run(command, variables = {}, onOutput = (_text) => {}) {
  return new Promise((resolve) => {
    const child = spawn(command, {
      shell: true,
      stdio: ['ignore', 'pipe', 'pipe'],
      env: { ...process.env, PATH: `node_modules/.bin${delimiter}${process.env.PATH}`, ...variables },
    })
    let log = ''
    const collect = (text) => {
      log += text
      onOutput(text)
    }
    child.stdout.setEncoding('utf8').on('data', collect)
    child.stderr.setEncoding('utf8').on('data', collect)
    child.on('close', (code) => resolve({ isGood: code === 0, log: stripVTControlCharacters(log) }))
  })
}
