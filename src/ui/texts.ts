import i18next from 'i18next'
import { initReactI18next, useTranslation } from 'react-i18next'
import type appTexts from '../../assets/translations/en/app.json'
import { announceLanguage } from '../platform/screen'
import { sharedPrefs } from '../session/shared_prefs'

/** The languages of the app, as the translation files and the servers name them. */
export const languages = ['en', 'th', 'zh-HK'] as const
export type Language = (typeof languages)[number]

/** All texts by their keys. Every feature adds its file, so that the compiler knows each key. */
export interface Texts extends AppTexts {}
type AppTexts = typeof appTexts

/** The translation files of one feature, each loaded when it is needed. */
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
const loaded = new Map<() => Promise<unknown>, Promise<void>>()
/** Shown as soon as its texts are there. */
let wantedLanguage: Language = 'en'

i18next.use(initReactI18next).init({
  lng: 'en',
  fallbackLng: false,
  resources: {},
  interpolation: { escapeValue: false },
  react: { useSuspense: false, bindI18n: 'languageChanged', bindI18nStore: 'added' },
})

/** Makes the texts of a feature ready in the language of the app. */
export async function loadTexts(files: TextFiles): Promise<void> {
  filesInUse.add(files)
  await Promise.all([loadFile(files, currentLanguage()), loadFile(files, wantedLanguage)])
}

export function currentLanguage(): Language {
  return languageOf(i18next.language)
}

/** The language without its region: "en", "th" or "zh". */
export const languageCode = (): string => currentLanguage().slice(0, 2)

/** For a view that shows texts of the servers: it is drawn anew when the language changes. */
export function useLanguage(): Language {
  useTranslation()
  return currentLanguage()
}

/** Shows the whole app in another language, once its texts are there. */
export async function showLanguage(language: Language): Promise<void> {
  wantedLanguage = language
  await Promise.all([...filesInUse].map((files) => loadFile(files, language)))
  if (wantedLanguage !== language) return // another one was picked meanwhile
  await i18next.changeLanguage(language)
  announceLanguage(language)
}

/** Somebody picks a language: the app speaks it from now on, also after a restart. */
export async function chooseLanguage(language: Language): Promise<void> {
  void sharedPrefs.update({ locale: language })
  await showLanguage(language)
}

/** The language of the app that serves a locale such as "th-TH" or "zh_HK"; English for all others. */
export function languageOf(locale: string): Language {
  const tag = locale.replace('_', '-').toLowerCase()
  if (tag.startsWith('th')) return 'th'
  return tag.startsWith('zh') ? 'zh-HK' : 'en'
}

function loadFile(files: TextFiles, language: Language): Promise<void> {
  const load = files[language]
  const running = loaded.get(load)
  if (running) return running
  const loading = load().then((file) => {
    const texts = (file as { default?: object }).default ?? (file as object)
    i18next.addResourceBundle(language, 'translation', texts, true)
  })
  loaded.set(load, loading)
  loading.catch(() => loaded.delete(load))
  return loading
}
