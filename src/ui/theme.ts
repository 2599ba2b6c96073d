import type { ViewStyle } from 'react-native'

/** contrast.test.ts checks that texts in these colors are readable. */
export const colors = {
  primary: '#0A7870',
  primarySoft: '#E3F3F0',
  accent: '#C2410C',
  background: '#FFFFFF',
  surface: '#FFFFFF',
  field: '#F5F6F9',
  text: '#14211F',
  textSoft: '#5B6766',
  onPrimary: '#FFFFFF',
  border: '#DCE3E1',
  danger: '#C4182F',
  success: '#1A7A48',
  shade: '#0F1F1D80',
} as const

/** For icons, badges and bars. Text on these colors must be large or dark. */
export const colorStyles = {
  system_red: '#FF305C',
  system_red_2: '#EE4B35',
  system_grey_1: '#8E8E93',
  system_grey_2: '#AEAEB2',
  system_grey_3: '#C7C7CC',
  system_grey_4: '#D1D1D6',
  system_grey_5: '#E5E5EA',
  system_grey_6: '#F2F2F7',
  system_grey_7: '#00B7AA',
  primary: '#9C27B0',
  ligth_font: '#0000008A',
  gray: '#00000073',
  green: '#00C3B8',
  label_primary: '#000000',
  label_secondary: '#3C3C4399',
  label_tertiary: '#3C3C434C',
  system_orange: '#FF7C11',
  system_turquoise: '#41BCB1',
  system_cyan: '#008CCF',
  system_bg_secondary: '#F5F6F9',
  white: '#FFFFFF',
  system_disabled: '#999999',
  separator: '#C6C6C8',
} as const

export const space = { xs: 4, s: 8, m: 16, l: 24, xl: 32, xxl: 48 } as const
export const column = { width: '100%', maxWidth: 560, alignSelf: 'center' } as const
export const radius = { s: 8, m: 12, l: 24, round: 999 } as const
/** The minimum width and height of tappable views. */
export const touchTarget = 44
export const APP_BAR_HEIGHT = 56

export const fontSizes = {
  large_title: 34,
  title_1: 28,
  title_2: 22,
  title_3: 20,
  headline: 17,
  body: 17,
  callout: 16,
  subheadline: 15,
  footnote: 13,
  caption: 12,
  caption_2: 11,
  badge: 9,
  badge_2: 10,
  tab: 12,
} as const

/** The line height leaves space for Thai vowels and tone marks. */
const sized = (fontSize: number, fontWeight: '400' | '600' = '400') => ({
  fontSize,
  lineHeight: Math.round(fontSize * 1.5),
  fontWeight,
})
const bold = (fontSize: number) => sized(fontSize, '600')

const colored = {
  login_label: { ...sized(fontSizes.footnote), color: colorStyles.label_secondary },
  field_label: { ...sized(fontSizes.subheadline), color: colorStyles.label_primary },
  field_hint: { ...sized(fontSizes.subheadline), color: colorStyles.label_tertiary },
  field_input: { ...sized(fontSizes.subheadline), color: colorStyles.system_cyan },
  button_primary: { ...sized(fontSizes.callout), color: colorStyles.white },
  button_secondary: { ...sized(fontSizes.callout), color: colorStyles.label_secondary },
  body_secondary: { ...sized(fontSizes.body), color: colorStyles.label_secondary },
  body_disabled: { ...sized(fontSizes.body), color: colorStyles.system_disabled },
  highlight: { ...sized(fontSizes.body), color: colorStyles.system_turquoise },
  disabled: { ...sized(fontSizes.body), color: colorStyles.system_disabled },
  warning: { ...sized(fontSizes.body), color: colorStyles.system_red },
  caption_1: { ...sized(fontSizes.caption), color: colorStyles.label_secondary },
  caption_1_bold: { ...bold(fontSizes.caption), color: colorStyles.label_secondary },
  caption_3: { ...sized(fontSizes.caption), color: colorStyles.system_grey_7 },
  caption_4: { ...sized(fontSizes.subheadline), color: colorStyles.label_secondary },
  tab: { ...sized(fontSizes.tab), color: colorStyles.system_cyan },
} as const

export const textStyles = {
  large_title: bold(fontSizes.large_title),
  title_1: bold(fontSizes.title_1),
  title_2: bold(fontSizes.title_2),
  title_3: bold(fontSizes.title_3),
  headline: bold(fontSizes.headline),
  body: sized(fontSizes.body),
  body_primary: sized(fontSizes.body),
  callout: sized(fontSizes.callout),
  button: bold(fontSizes.callout),
  subheadline: sized(fontSizes.subheadline),
  footnote: sized(fontSizes.footnote),
  caption: sized(fontSizes.caption),
  caption_bold: bold(fontSizes.caption),
  caption_2: sized(fontSizes.caption_2),
  badge: bold(fontSizes.badge_2),
  ...colored,
} as const

const softShadow = (y: number): ViewStyle => ({ boxShadow: `0 ${y}px 16px rgba(0, 0, 0, 0.1)` })

const bottomSheet: ViewStyle = {
  backgroundColor: '#FFFFFF',
  borderTopLeftRadius: 16,
  borderTopRightRadius: 16,
  ...softShadow(2),
}

export const AppBoxDecoration = {
  card: { backgroundColor: '#FFFFFF', borderRadius: 16, ...softShadow(2) },
  elevatedButton: softShadow(4),
  bottomSheet,
  bottomNavigatorBar: bottomSheet,
} as const satisfies Record<string, ViewStyle>
