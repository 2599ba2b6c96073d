import type { ScanDish } from '../../../api/menu_scan/scan_dish'
import { lettersOn } from '../../../ui/contrast'
import { colourOnWhite } from '../../../ui/server_colour'
import { colors } from '../../../ui/theme'

const unknown = { label: 'menuScan.somethingWentWrong', letters: colors.danger, ground: '#FDECEB' } as const

/** The index is the `consumptionScore` of the dish. */
const looks = [
  { label: 'menuScan.avoid', letters: colors.danger, ground: '#FDECEB' },
  { label: 'menuScan.notRecommended', letters: '#8A5300', ground: '#FDF3DF' },
  { label: 'menuScan.notSure', letters: colors.textSoft, ground: '#F2F4F4' },
  { label: 'menuScan.neutral', letters: '#00638F', ground: '#DFF2FA' },
  { label: 'menuScan.recommended', letters: colors.primary, ground: colors.primarySoft },
  { label: 'menuScan.highlyRecommended', letters: colors.onPrimary, ground: colors.primary },
] as const

/** `text` comes from the server. If it is null, show the translation of `label` instead. */
export function adviceOn({ consumptionScore, text, textColor, backgroundColor }: ScanDish) {
  const look = looks[consumptionScore ?? -1] ?? unknown
  const ground = colourOnWhite(backgroundColor, look.ground)
  return { text, label: look.label, ground, letters: lettersOn([ground], colourOnWhite(textColor, look.letters)) }
}

/** Returns the name on the menu, and its translation if that is different. */
export function namesOf({ foodName, foodNameTranslated }: ScanDish): readonly [string, string | null] {
  return [foodName ?? '', foodNameTranslated === foodName ? null : foodNameTranslated]
}
