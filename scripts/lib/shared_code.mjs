import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { basename } from 'node:path'

/**
 * What several screens share, the bundler puts into one script that the page loads at the start: it would grow
 * with every screen. Here the script of each screen gets what it needs of that; a module that comes twice
 * counts once.
 */
export function moveSharedCodeToScreens(folder) {
  const scripts = `${folder}/_expo/static/js/web`
  const files = readdirSync(scripts)
  const sharedFile = files.find((file) => file.startsWith('__common-'))
  if (!sharedFile) return
  const read = (file) => readFileSync(`${scripts}/${file}`, 'utf8')
  const shared = new Map(modulesIn(read(sharedFile)).map((module) => [module.id, module]))

  const needs = new Map(files.map((file) => [file, new Set()]))
  const need = (file, { dependencies, paths }) => {
    for (const id of dependencies) {
      // A screen that is loaded on demand has a script of its own.
      const home = paths[id] ? basename(paths[id]) : file
      if (!shared.has(id) || needs.get(home).has(id)) continue
      needs.get(home).add(id)
      need(home, shared.get(id))
    }
  }
  for (const file of files.filter((name) => name !== sharedFile)) {
    for (const module of modulesIn(read(file))) need(file, module)
  }

  // A name stands for one content for ever, also in the browser's cache: now the shared code has a part in it.
  const [hash] = sharedFile.match(/[0-9a-f]{32}/)
  const renamed = (text) => text.replace(/([0-9a-f]{32})\.js\b/g, `$1-${hash}.js`)
  for (const [file, ids] of needs) {
    const code = [...ids].map((id) => shared.get(id).code)
    if (file !== sharedFile) writeFileSync(`${scripts}/${renamed(file)}`, renamed([...code, read(file)].join('\n')))
    rmSync(`${scripts}/${file}`)
  }
  const page = `${folder}/index.html`
  const withoutShared = readFileSync(page, 'utf8').replace(/<script src="[^"]*__common-[^"]*" defer><\/script>/, '')
  writeFileSync(page, renamed(withoutShared))
}

/** The bundler writes a module as `__d(function…{…},<id>,<ids of what it imports>);` */
function modulesIn(script) {
  return script.split(/^(?=__d\()/m).flatMap((code) => {
    const end = /\},(\d+),(\[[\d,]*\]|\{"0":.*\})\);?$/m.exec(code)
    if (!end) return []
    const { paths = {}, ...dependencies } = JSON.parse(end[2])
    return [{ id: Number(end[1]), dependencies: Object.values(dependencies), paths, code: code.trimEnd() }]
  })
}
