import type { ScanDish } from '../../../api/menu_scan/scan_dish'
import { readableTextColor } from '../../../ui/contrast'
import { colorOnWhite } from '../../../ui/server_color'
import { colors } from '../../../ui/theme'

const unknown = {
  label: 'velmorScan.somethingWentWrong',
  textColor: colors.danger,
  backgroundColor: '#FDECEB',
} as const

const looksByScore = [
  { label: 'velmorScan.avoid', textColor: colors.danger, backgroundColor: '#FDECEB' },
  { label: 'velmorScan.notRecommended', textColor: '#8A5300', backgroundColor: '#FDF3DF' },
  { label: 'velmorScan.notSure', textColor: colors.textSoft, backgroundColor: '#F2F4F4' },
  { label: 'velmorScan.neutral', textColor: '#00638F', backgroundColor: '#DFF2FA' },
  { label: 'velmorScan.recommended', textColor: colors.primary, backgroundColor: colors.primarySoft },
  { label: 'velmorScan.highlyRecommended', textColor: colors.onPrimary, backgroundColor: colors.primary },
] as const

/** Returns the text and colors of a dish's badge. */
export function adviceOn({ consumptionScore, text, textColor, backgroundColor }: ScanDish) {
  const look = looksByScore[consumptionScore ?? -1] ?? unknown
  const background = colorOnWhite(backgroundColor, look.backgroundColor)
  return {
    text,
    label: look.label,
    backgroundColor: background,
    textColor: readableTextColor([background], colorOnWhite(textColor, look.textColor)),
  }
}

export function namesOf({
  foodName,
  foodNameTranslated,
}: ScanDish): readonly [name: string, translation: string | null] {
  return [foodName ?? '', foodNameTranslated === foodName ? null : foodNameTranslated]
}
