// Keeps the house in order: a folder of src/ imports only from those above it in this list, everything that
// holds no view runs in plain Node, and a feature shows its own texts.
import { readdirSync, readFileSync } from 'node:fs'
import { basename, dirname, join, relative, sep } from 'node:path'
import { fileURLToPath } from 'node:url'

const order = ['core', 'platform', 'session', 'telemetry', 'api', 'authentication', 'state', 'ui', 'features', 'app']
const withoutViews = new Set(['core', 'session', 'telemetry', 'api', 'authentication', 'state'])
// The fields of forms, which their controllers check.
const inputs = 'ui/inputs/'
const source = join(dirname(fileURLToPath(import.meta.url)), '..', 'src')

const files = filesIn('.')
const onDemand = new Set(
  files.flatMap((file) => namesIn(file, /import\(\s*'(\.[^']+)'/g).map((name) => pathOf(file, name))),
)
const texts = join(source, '../assets/translations/en')
/** In which file each section of the texts stands. */
const homeOfTexts = new Map(
  readdirSync(texts).flatMap((file) =>
    Object.keys(JSON.parse(readFileSync(join(texts, file), 'utf8'))).map((section) => [
      section,
      basename(file, '.json'),
    ]),
  ),
)
const faults = [
  ...files.flatMap((file) => importsOf(file).flatMap((name) => faultsOf(file.split(sep).join('/'), name))),
  // The gallery is in the same build.
  ...[...files, ...filesIn('../gallery')].flatMap(faultsOfStart),
  ...files.flatMap(faultsOfTexts),
]
for (const fault of faults) console.error(fault)
process.exitCode = faults.length > 0 ? 1 : 0

function filesIn(folder) {
  return readdirSync(join(source, folder), { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.tsx?$/.test(file))
    .map((file) => join(folder, file))
}

function importsOf(file) {
  return namesIn(file, /(?:from|import|import\(|require\()\s*'([^']+)'/g)
}

function namesIn(file, pattern) {
  return [...readFileSync(join(source, file), 'utf8').matchAll(pattern)].map(([, name]) => name)
}

function pathOf(file, name) {
  return relative(source, join(source, dirname(file), name))
    .split(sep)
    .join('/')
}

/** What is loaded on demand, but also imported by name, the bundler loads at the start, with all it needs. */
function faultsOfStart(file) {
  return namesIn(file, /^(?:import|export)(?! type)[^;']*?from '(\.[^']+)'/gms)
    .map((name) => pathOf(file, name))
    .filter((target) => onDemand.has(target))
    .map(
      (target) =>
        `${join('src', file)}: ${target} is loaded on demand: do so here, or move what you need of it to a file of its own`,
    )
}

/** The texts of a feature are loaded with its own screens: elsewhere their names would show. */
function faultsOfTexts(file) {
  const [folder, feature] = file.split(sep)
  const own = folder === 'features' ? feature : 'app'
  return namesIn(file, /['`](\w+)\.\w+/g)
    .filter((section) => homeOfTexts.has(section) && !['app', own].includes(homeOfTexts.get(section)))
    .map((section) => `src/${file}: the texts of "${section}" belong to another feature`)
}

function faultsOf(file, name) {
  const [folder, feature] = file.split('/')
  const isPlain = withoutViews.has(folder) || file.startsWith(inputs) || file.endsWith('_bloc.ts')
  if (!name.startsWith('.')) {
    const isView =
      /^(react|react-dom|react-native|react-i18next)(\/|$)|^(expo|@expo|@react-native|@react-navigation)/.test(name)
    return isPlain && isView ? [`src/${file}: holds no view, so it can't import ${name}`] : []
  }
  const target = pathOf(file, name)
  const [targetFolder, targetFeature, ...inside] = target.split('/')
  if (order.indexOf(targetFolder) > order.indexOf(folder)) {
    return [`src/${file}: ${folder}/ stands above ${targetFolder}/ and can't import ${target}`]
  }
  if (isPlain && targetFolder === 'ui' && !target.startsWith(inputs))
    return [`src/${file}: holds no view, so it can't import ${target}`]
  const reachesIntoFeature = folder === 'features' && targetFolder === 'features' && feature !== targetFeature
  if (reachesIntoFeature && inside.length > 0 && inside.join('/') !== 'index') {
    return [`src/${file}: take what features/${targetFeature} exports by name, not ${target}`]
  }
  return []
}
