import { Children, type ReactNode } from 'react'
import { Text as NativeText, type StyleProp, StyleSheet, type TextStyle } from 'react-native'
import { fontFamily } from '../platform/fonts'
import { useShrinkingText } from '../platform/shrinking_text'
import { pressWithKey } from './press_with_key'
import { useTouchOfText } from './tappable'
import { currentLanguage } from './texts'
import { colors, textStyles } from './theme'
import { keepWordsWhole, withoutJoiners } from './whole_words'

interface TextProps {
  readonly kind?: keyof typeof textStyles
  /** By default that of the kind. */
  readonly color?: keyof typeof colors
  readonly centred?: boolean
  /** Says to a screen reader that a section begins here. */
  readonly isHeader?: boolean
  readonly lines?: number
  /** One line, in smaller letters where it is too long for that: a price, the label of a pill. */
  readonly shrinks?: boolean
  readonly style?: StyleProp<TextStyle>
  /** Inside another text: a link. */
  readonly onPress?: () => void
  readonly testID?: string
  readonly children: ReactNode
}

/** All text of the app. Its size is the app's own: the system's setting does not enlarge it. */
export function Text({
  kind = 'body',
  color,
  centred,
  isHeader,
  shrinks = false,
  lines = shrinks ? 1 : undefined,
  style,
  onPress,
  testID,
  children,
}: TextProps) {
  const touch = useTouchOfText()
  const { fontWeight, fontSize = 0 } = StyleSheet.flatten([textStyles[kind], style])
  const shrinking = useShrinkingText(shrinks, fontSize)
  const shown = inWholeWords(children)
  return (
    <NativeText
      allowFontScaling={false}
      accessibilityRole={onPress ? 'link' : isHeader ? 'header' : undefined}
      aria-label={labelOf(shown)}
      numberOfLines={lines}
      {...shrinking}
      textBreakStrategy={centred ? 'balanced' : undefined}
      lineBreakStrategyIOS="push-out"
      onPress={onPress && (() => onPress())}
      {...(onPress && { ...pressWithKey('Enter', onPress), ...touch.handlers })}
      testID={testID}
      style={[
        plain,
        textStyles[kind],
        color && { color: colors[color] },
        { fontFamily: fontFamily(currentLanguage(), fontWeight !== '400'), ...wrap },
        centred && (lines === 1 ? centredLine : centredText),
        style,
        touch.look,
      ]}
    >
      {shown}
    </NativeText>
  )
}

const plain = { color: colors.text } as const

function inWholeWords(content: ReactNode): ReactNode {
  if (typeof content === 'string') return keepWordsWhole(content)
  return Array.isArray(content)
    ? Children.map(content, (part) => (typeof part === 'string' ? keepWordsWhole(part) : part))
    : content
}

/** Screen readers stumble over the joiners in a word. */
const labelOf = (content: ReactNode): string | undefined =>
  typeof content === 'string' && content.includes('\u2060') ? withoutJoiners(content) : undefined

/** Leaves no word alone on the last line, in browsers; Android does so by itself. `textWrap` would break single lines, too. */
const wrap = { textWrapStyle: 'pretty' } as const

/** Leads on from within another text. */
export const TextLink = (link: Pick<TextProps, 'kind' | 'onPress' | 'children'>) => (
  <Text {...link} color="primary" style={underlined} />
)

const underlined = { textDecorationLine: 'underline' } as const
const centredLine = { textAlign: 'center', maxWidth: '100%' } as const
/** Lines of about the same length, so that no word stands alone. One too long for its line, such as an address, breaks. */
const centredText = { ...centredLine, textWrapStyle: 'balance' } as const
