import i18next from 'i18next'
import { useSyncExternalStore } from 'react'
import { initReactI18next } from 'react-i18next'
import type appTexts from '../../assets/translations/en/app.json'
import { type Language, languageOf } from '../core/language'
import { setDocumentLanguage } from '../platform/screen'
import { sharedPrefs } from '../session/shared_prefs'

/** Each feature adds its file in its `texts.ts`. Several files can have texts with the same first word. */
export interface TextsByFile {
  readonly app: typeof appTexts
}

/** The compiler checks translation keys with this type. */
type Texts = Merged<TextsByFile[keyof TextsByFile]>
type Merged<Union> = (Union extends unknown ? (part: Union) => void : never) extends (all: infer All) => void
  ? All
  : never

export type TextFiles = Readonly<Record<Language, () => Promise<unknown>>>

declare module 'i18next' {
  interface CustomTypeOptions {
    resources: { translation: Texts }
  }
}

const appFiles: TextFiles = {
  en: () => import('../../assets/translations/en/app.json'),
  th: () => import('../../assets/translations/th/app.json'),
  'zh-HK': () => import('../../assets/translations/zh-HK/app.json'),
}

const filesInUse = new Set<TextFiles>([appFiles])
const startedLoads = new Map<() => Promise<unknown>, Promise<void>>()
/** The language that the user has selected. Its texts may still be loading. */
let selectedLanguage: Language = 'en'

i18next.use(initReactI18next).init({
  lng: 'en',
  fallbackLng: false,
  resources: {},
  interpolation: { escapeValue: false },
  react: { useSuspense: false, bindI18n: 'languageChanged', bindI18nStore: 'added' },
})

export async function loadTexts(files: TextFiles): Promise<void> {
  filesInUse.add(files)
  await Promise.all([loadFile(files, currentLanguage()), loadFile(files, selectedLanguage)])
}

export function currentLanguage(): Language {
  return languageOf(i18next.language)
}

/** Re-renders the view when the language changes. */
export function useLanguage(): Language {
  return useSyncExternalStore(onLanguageChanged, currentLanguage)
}

function onLanguageChanged(listener: () => void): () => void {
  i18next.on('languageChanged', listener)
  return () => i18next.off('languageChanged', listener)
}

export async function showLanguage(language: Language): Promise<void> {
  selectedLanguage = language
  await Promise.all([...filesInUse].map((files) => loadFile(files, language)))
  if (selectedLanguage !== language) return // the user has already selected another language
  await i18next.changeLanguage(language)
  setDocumentLanguage(language)
}

export async function chooseLanguage(language: Language): Promise<void> {
  void sharedPrefs.update({ locale: language })
  await showLanguage(language)
}

function loadFile(files: TextFiles, language: Language): Promise<void> {
  const load = files[language]
  const earlierLoad = startedLoads.get(load)
  if (earlierLoad) return earlierLoad
  const loading = load().then((file) => {
    const texts = (file as { default?: object }).default ?? (file as object)
    i18next.addResourceBundle(language, 'translation', texts, true)
  })
  startedLoads.set(load, loading)
  loading.catch(() => startedLoads.delete(load))
  return loading
}
