import { spawn } from 'node:child_process'
import { delimiter } from 'node:path'
import { stripVTControlCharacters } from 'node:util'

/**
 * Runs a shell command that can use this project's packages. Resolves to whether it succeeded, and to its output;
 * `onOutput` gets the output as it comes.
 */
export function run(command, variables = {}, onOutput = (_text) => {}) {
  return new Promise((resolve) => {
    const child = spawn(command, {
      shell: true,
      stdio: ['ignore', 'pipe', 'pipe'],
      env: { ...process.env, PATH: `node_modules/.bin${delimiter}${process.env.PATH}`, ...variables },
    })
    let log = ''
    const keep = (text) => {
      log += text
      onOutput(text)
    }
    child.stdout.setEncoding('utf8').on('data', keep)
    child.stderr.setEncoding('utf8').on('data', keep)
    child.on('close', (code) => resolve({ isGood: code === 0, log: stripVTControlCharacters(log) }))
  })
}
