import type { ReactNode } from 'react'
import { Text as NativeText, type StyleProp, type TextStyle } from 'react-native'
import { colors, type } from './theme'

interface TextProps {
  readonly kind?: keyof typeof type
  readonly color?: keyof typeof colors
  readonly centred?: boolean
  /** Says to a screen reader that a section begins here. */
  readonly isHeader?: boolean
  readonly lines?: number
  readonly style?: StyleProp<TextStyle>
  readonly testID?: string
  readonly children: ReactNode
}

/** All text of the app. Its size is the app's own: the system's setting does not enlarge it. */
export function Text({ kind = 'body', color = 'text', centred, isHeader, lines, style, testID, children }: TextProps) {
  return (
    <NativeText
      allowFontScaling={false}
      accessibilityRole={isHeader ? 'header' : undefined}
      numberOfLines={lines}
      testID={testID}
      style={[type[kind], { color: colors[color] }, centred && { textAlign: 'center' }, style]}
    >
      {children}
    </NativeText>
  )
}
