import { Asset } from 'expo-asset'
import type { Language } from '../core/language'

const files = [
  {
    family: 'Questrial',
    weight: '400',
    file: require('@expo-google-fonts/questrial/400Regular/Questrial_400Regular.ttf'),
  },
  { family: 'Prompt', weight: '400', file: require('@expo-google-fonts/prompt/400Regular/Prompt_400Regular.ttf') },
  { family: 'Prompt', weight: '600', file: require('@expo-google-fonts/prompt/600SemiBold/Prompt_600SemiBold.ttf') },
]

export function loadFonts(): void {
  if (typeof document === 'undefined') return
  const style = document.createElement('style')
  style.textContent = files
    .map(
      ({ family, weight, file }) =>
        `@font-face { font-family: ${family}; font-weight: ${weight}; font-display: swap; src: url("${Asset.fromModule(file).uri}") }`,
    )
    .join('\n')
  document.head.append(style)
}

export const fontFamily = (_language: Language, isBold: boolean): string =>
  `${isBold ? '' : 'Questrial, '}Prompt, system-ui, sans-serif`
