import type { TextStyle } from 'react-native'

/** Calm, warm and legible: deep teal for what matters, coral for what invites, paper for the ground. */
export const colors = {
  primary: '#0B6E69',
  primaryPressed: '#085450',
  primarySoft: '#E0F0EE',
  accent: '#C8452B',
  background: '#F7F5F1',
  surface: '#FFFFFF',
  text: '#1D2B2A',
  textSoft: '#566664',
  onPrimary: '#FFFFFF',
  border: '#DCE3E1',
  danger: '#B3261E',
} as const

export const space = { xs: 4, s: 8, m: 16, l: 24, xl: 32, xxl: 48 } as const
export const radius = { s: 8, m: 14, l: 22, round: 999 } as const
/** The smallest side of anything that can be tapped. */
export const touchTarget = 44

/** Thai vowels and tone marks need the air above and below the line. */
export const type = {
  title: { fontSize: 24, lineHeight: 36, fontWeight: '700' },
  heading: { fontSize: 18, lineHeight: 28, fontWeight: '600' },
  body: { fontSize: 16, lineHeight: 26 },
  small: { fontSize: 14, lineHeight: 22 },
  button: { fontSize: 16, lineHeight: 24, fontWeight: '600' },
} as const satisfies Record<string, TextStyle>
