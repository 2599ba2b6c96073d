/*
 * Shows every shared view in all its states, at /gallery in the web build. Add ?language=th to choose the language.
 * e2e/gallery.spec.ts checks all examples in three languages and saves screenshots to test-results/gallery.
 *
 * To add an example, export a component from a file in examples/. Its URL is /gallery/FILE/COMPONENT. If the file is
 * new, also add it to `exampleFiles` below.
 *
 *   export const PaidOrder = () => <OrderCard order={order} />
 *
 * `Opened` creates an example of a dialog or a page:
 *
 *   export const LeaveQuestion = () => <Opened by={showExitConfirmation} />
 */
import { type ComponentType, useEffect, useState } from 'react'
import { ScrollView } from 'react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { lookUpPage } from '../src/app/routes'
import { loadStoredData } from '../src/app/start_up'
import { languageOf } from '../src/core/language'
import { careTexts } from '../src/features/care/texts'
import { dnaTexts } from '../src/features/dna/texts'
import { feedTexts } from '../src/features/feed/texts'
import { menuScanTexts } from '../src/features/menu_scan/texts'
import { notificationsTexts } from '../src/features/notifications/texts'
import { profileTexts } from '../src/features/profile/texts'
import { shopTexts } from '../src/features/shop/texts'
import { DialogHost } from '../src/ui/dialogs/dialog_host'
import { hideNotice } from '../src/ui/dialogs/notice'
import { installRoutes, type Page, replaceAll, type Screen } from '../src/ui/navigation/navigation'
import { Navigator } from '../src/ui/navigation/navigator'
import { Text } from '../src/ui/text'
import { loadTexts, showLanguage } from '../src/ui/texts'
import { space } from '../src/ui/theme'

/**
 * An example module seen as its exports by name. Each export name becomes the last part of a URL
 * and an entry in the table of contents, so a module should export nothing but components.
 */
type ExampleFile = Readonly<Record<string, ComponentType>>

/**
 * Each key is the FILE part of the URL. The values are functions, so a module is imported when its
 * example or a list that includes it is requested, not when the gallery starts.
 */
const exampleFiles: Readonly<Record<string, () => Promise<ExampleFile>>> = {
  account: () => import('./examples/account'),
  address: () => import('./examples/address'),
  app_bar: () => import('./examples/app_bar'),
  calendar: () => import('./examples/calendar'),
  cards: () => import('./examples/cards'),
  // The texts are loaded before the import, so they are already there when the example module runs
  // and its views render. An example that shows texts of a feature needs the same chain.
  care: () => loadTexts(careTexts).then(() => import('./examples/care')),
  care_calendar: () => import('./examples/care_calendar'),
  care_cards: () => loadTexts(careTexts).then(() => import('./examples/care_cards')),
  care_checkout: () => loadTexts(careTexts).then(() => import('./examples/care_checkout')),
  care_entry: () => loadTexts(careTexts).then(() => import('./examples/care_entry')),
  care_purchase: () => loadTexts(careTexts).then(() => import('./examples/care_purchase')),
  care_quiz: () => loadTexts(careTexts).then(() => import('./examples/care_quiz')),
  coupons: () => loadTexts(shopTexts).then(() => import('./examples/coupons')),
  dashboard: () => import('./examples/dashboard'),
  dialogs: () => loadTexts(shopTexts).then(() => import('./examples/dialogs')),
  feed_answers: () => loadTexts(feedTexts).then(() => import('./examples/feed_answers')),
  feed_posts: () => loadTexts(feedTexts).then(() => import('./examples/feed_posts')),
  lists: () => import('./examples/lists'),
  messages: () => loadTexts(notificationsTexts).then(() => import('./examples/messages')),
  menu_scan: () => loadTexts(menuScanTexts).then(() => import('./examples/menu_scan')),
  offers: () => import('./examples/offers'),
  packages: () => import('./examples/packages'),
  person_form: () => import('./examples/person_form'),
  shop: () => loadTexts(shopTexts).then(() => import('./examples/shop')),
  profile: () => loadTexts(profileTexts).then(() => import('./examples/profile')),
  rewards: () => import('./examples/rewards'),
  shipping: () => import('./examples/shipping'),
  shop_addresses: () => import('./examples/shop_addresses'),
  shop_home: () => loadTexts(shopTexts).then(() => import('./examples/shop_home')),
  shop_orders: () => import('./examples/shop_orders'),
  shop_payment: () => import('./examples/shop_payment'),
  tour: () => import('./examples/tour'),
  register_kit: () => import('./examples/register_kit'),
  shop_checkout: () => loadTexts(shopTexts).then(() => import('./examples/shop_checkout')),
  sign_up: () => import('./examples/sign_up'),
  reports: () => loadTexts(dnaTexts).then(() => import('./examples/reports')),
  views: () => import('./examples/views'),
  web_pages: () => import('./examples/web_pages'),
}

export default function Gallery() {
  const [isReady, setIsReady] = useState(false)
  useEffect(() => {
    // The route "/" stands for whatever the browser's address names. Other routes, which an
    // example may open, go to the app's own lookup, so links inside examples lead to real pages.
    installRoutes((route, values, from) => (route === '/' ? pageFromAddress() : lookUpPage(route, values, from)))
    // Back and forward can change the address without reloading the document. Replacing all pages
    // with "/" makes the gallery read the new address, and a notice of the previous example is
    // hidden first.
    addEventListener('popstate', () => {
      hideNotice()
      replaceAll('/')
    })
    void loadStoredData().then(() => setIsReady(true))
  }, [])
  // The navigator must not mount in the first render, because effects run after it and the routes
  // would not be installed yet.
  if (!isReady) return null
  return (
    <SafeAreaProvider>
      <DialogHost>
        <Navigator firstRoute="/" onPageShown={() => {}} />
      </DialogHost>
    </SafeAreaProvider>
  )
}

/**
 * Builds the page for the current address. The address is read here, before the asynchronous
 * loading starts, so a later navigation can't mix two addresses.
 */
function pageFromAddress(): Page {
  const { pathname, search } = location
  // "/gallery/cards/PaidOrder" splits into "", "gallery", "cards" and "PaidOrder", so the first
  // two parts are skipped. For "/gallery" both names are undefined.
  const [, , file, example] = pathname.split('/')
  const load = async () => {
    const language = new URLSearchParams(search).get('language')
    // Waits for the language before the example loads, so that its first render already uses it.
    // Without the parameter, the current language stays.
    if (language) await showLanguage(languageOf(language))
    return loadExample(file, example, pathname + search)
  }
  return { route: '/', screenName: null, transition: 'standard', load, values: {} }
}

async function loadExample(file = '', example = '', address = ''): Promise<Screen<object>> {
  // An unknown file or an unknown export gives undefined instead of an error, and the table of
  // contents appears. Without an example name, no module is loaded here.
  const Example = example && (await exampleFiles[file]?.())?.[example]
  if (!Example) {
    // Without a file name this lists all files, and with a known one just that file, so a misspelt
    // example shows its neighbours. An unknown file name gives an empty list.
    const listedFiles = Object.entries(exampleFiles).filter(([name]) => name === file || !file)
    // Export names are known only after a module has loaded, so the full list loads all example
    // modules. If one of them fails, the whole list fails.
    const files = await Promise.all(
      listedFiles.map(async ([name, load]) => ({ name, examples: Object.keys(await load()) })),
    )
    return () => <TableOfContents files={files} />
  }
  // The test ID is the path with its query, such as "/gallery/cards/PaidOrder?language=th", so it
  // differs for each language.
  return () => (
    <ScrollView testID={address} contentContainerStyle={{ flexGrow: 1 }}>
      <Example />
    </ScrollView>
  )
}

interface TableOfContentsProps {
  readonly files: readonly { readonly name: string; readonly examples: readonly string[] }[]
}

/**
 * Plain links make the browser load the document again, so an example doesn't inherit the memory
 * state of the previous one. The query is added to each link to keep the chosen language.
 */
function TableOfContents({ files }: TableOfContentsProps) {
  return (
    <ScrollView contentContainerStyle={{ padding: space.l, gap: space.s }}>
      {files.map(({ name, examples }) => [
        <Text key={name} kind="title_3" isHeader>
          {name}
        </Text>,
        ...examples.map((example) => (
          <a key={`${name}/${example}`} href={`/gallery/${name}/${example}${location.search}`}>
            {example}
          </a>
        )),
      ])}
    </ScrollView>
  )
}
