import { spawn } from 'node:child_process'
import { delimiter } from 'node:path'
import { stripVTControlCharacters } from 'node:util'

/** Runs a program of this project's packages, or of the machine, and keeps quiet: answers how it ended and what it said. */
export function run(command, variables = {}) {
  return new Promise((resolve) => {
    const child = spawn(command, {
      shell: true,
      stdio: ['ignore', 'pipe', 'pipe'],
      env: { ...process.env, PATH: `node_modules/.bin${delimiter}${process.env.PATH}`, ...variables },
    })
    let log = ''
    const keep = (text) => {
      log += text
    }
    child.stdout.setEncoding('utf8').on('data', keep)
    child.stderr.setEncoding('utf8').on('data', keep)
    child.on('close', (code) => resolve({ isGood: code === 0, log: stripVTControlCharacters(log) }))
  })
}
