/*
 * Checks these rules for src/:
 * - A folder imports only from itself and the folders before it in `order`.
 * - Controllers (`*_bloc.ts`) and the folders in `withoutViews` import no views, because their unit tests run in plain
 *   Node.
 * - A feature imports only the `index.ts` of another feature.
 * - A feature uses only its own texts and the common texts in app.json.
 * - Modules that are loaded on demand are never imported statically.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { basename, dirname, join, relative, sep } from 'node:path'
import { fileURLToPath } from 'node:url'

const order = ['core', 'platform', 'session', 'telemetry', 'api', 'authentication', 'state', 'ui', 'features', 'app']
const withoutViews = new Set(['core', 'session', 'telemetry', 'api', 'authentication', 'state'])
/** Folder with the validation of form fields. This code must run in plain Node. */
const inputs = 'ui/inputs/'
const source = join(dirname(fileURLToPath(import.meta.url)), '..', 'src')

const files = filesIn('.')
const loadedOnDemand = new Set(
  files.flatMap((file) => namesIn(file, /import\(\s*'(\.[^']+)'/g).map((name) => pathOf(file, name))),
)
const texts = join(source, '../assets/translations/en')
/** The file of each text, by the first two words of its key. */
const fileOfText = new Map(
  readdirSync(texts).flatMap((file) =>
    Object.entries(JSON.parse(readFileSync(join(texts, file), 'utf8'))).flatMap(([section, names]) =>
      Object.keys(names).map((name) => [`${section}.${name.replace(/_(one|other)$/, '')}`, basename(file, '.json')]),
    ),
  ),
)
const errors = [
  ...files.flatMap((file) => importsOf(file).flatMap((name) => importErrors(file.split(sep).join('/'), name))),
  ...[...files, ...filesIn('../gallery')].flatMap(onDemandErrors),
  ...files.flatMap(textErrors),
]
for (const error of errors) console.error(error)
process.exitCode = errors.length > 0 ? 1 : 0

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

/** Finds static imports of modules that must be loaded on demand. */
function onDemandErrors(file) {
  return namesIn(file, /^(?:import|export)(?! type)[^;']*?from '(\.[^']+)'/gms)
    .map((name) => pathOf(file, name))
    .filter((target) => loadedOnDemand.has(target))
    .map(
      (target) =>
        `${join('src', file)}: ${target} is loaded on demand. Load it on demand here, too, or move the code that you need to another file`,
    )
}

/** Reports the use of texts from other features. The app may not have loaded these texts yet. */
function textErrors(file) {
  const [folder, feature] = file.split(sep)
  const own = folder === 'features' ? feature : 'app'
  return namesIn(file, /['`](\w+\.\w+)/g)
    .filter((key) => fileOfText.has(key) && !['app', own].includes(fileOfText.get(key)))
    .map((key) => `src/${file}: the text "${key}" belongs to another feature`)
}

function importErrors(file, name) {
  const [folder, feature] = file.split('/')
  const isPlain = withoutViews.has(folder) || file.startsWith(inputs) || file.endsWith('_bloc.ts')
  if (!name.startsWith('.')) {
    const isView =
      /^(react|react-dom|react-native|react-i18next)(\/|$)|^(expo|@expo|@react-native|@react-navigation)/.test(name)
    return isPlain && isView ? [`src/${file}: runs in plain Node, so it can't import ${name}`] : []
  }
  const target = pathOf(file, name)
  const [targetFolder, targetFeature, ...inside] = target.split('/')
  if (order.indexOf(targetFolder) > order.indexOf(folder)) {
    return [
      `src/${file}: ${folder}/ can't import ${target}, because ${targetFolder}/ comes later in the order of folders`,
    ]
  }
  if (isPlain && targetFolder === 'ui' && !target.startsWith(inputs))
    return [`src/${file}: runs in plain Node, so it can't import ${target}`]
  const reachesIntoFeature = folder === 'features' && targetFolder === 'features' && feature !== targetFeature
  if (reachesIntoFeature && inside.length > 0 && inside.join('/') !== 'index') {
    return [`src/${file}: import from features/${targetFeature}/index.ts, not from ${target}`]
  }
  return []
}
