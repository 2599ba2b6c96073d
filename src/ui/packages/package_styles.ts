import { fromThaiOrEnglish } from '../../api/localized_text'
import { build } from '../../session/build_settings'
import { type CarePackage, carePackageNameText } from '../../session/care_package'
import type { Gradient } from '../gradient'
import { currentLanguage } from '../texts'
import { colors } from '../theme'

const gradients: Readonly<Record<CarePackage, Gradient>> = {
  standard: ['#00B2AB', '#01B0AB', '#03A7AC', '#0799AD', '#0A8FAE'],
  silver: ['#A1A3A5', '#686566'],
  healthProblems: ['#A1A3A5', '#686566'],
  gold: ['#E7CB59', '#B78C46'],
}

export function getPackageColors(carePackage: CarePackage | null | undefined): Gradient {
  return carePackage ? gradients[carePackage] : ['#3C3C434C', '#3C3C434C']
}

const textGradients: Readonly<Record<CarePackage, Gradient>> = {
  standard: ['#007F7A', '#0A6F88'],
  silver: ['#6B6D70', '#4F4D4E'],
  healthProblems: ['#6B6D70', '#4F4D4E'],
  gold: ['#94701A', '#6E4C06'],
}

/** These colors are dark enough for text on white. */
export function getPackageTextColors(carePackage: CarePackage | null | undefined): Gradient {
  return carePackage ? textGradients[carePackage] : [colors.textSoft, colors.textSoft]
}

export function getCarePackageAsset(carePackage: CarePackage | null | undefined): string {
  const name = carePackageNameText(carePackage).toLowerCase()
  return `${build().CDN_URL}/care/dist/packages/care-${encodeURIComponent(name)}.png`
}

export function getKitPackageImage(packageId: number | null | undefined): string {
  return `${build().BASE_URL}/images/product-covers/package/${packageId ?? 1}.png`
}

/** The server sends these texts only in English and Thai. */
export function inPackageLanguage(texts: { readonly textEn: string | null; readonly textTh: string | null }): string {
  return fromThaiOrEnglish(currentLanguage(), texts.textTh, texts.textEn)
}
