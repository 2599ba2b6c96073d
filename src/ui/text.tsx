import { Children, isValidElement, type PropsWithChildren, type ReactNode } from 'react'
import { Text as NativeText, type StyleProp, StyleSheet, type TextStyle } from 'react-native'
import { fontFamily } from '../platform/fonts'
import { useShrinkingText } from '../platform/shrinking_text'
import { pressWithKey } from './press_with_key'
import { useTextPressFeedback } from './tappable'
import { useLanguage } from './texts'
import { colors, fontSizes, textStyles } from './theme'
import { keepWordsWhole, withoutJoiners } from './whole_words'

interface TextProps {
  readonly kind?: keyof typeof textStyles
  readonly color?: keyof typeof colors
  readonly centered?: boolean
  readonly isHeader?: boolean
  readonly lines?: number
  /** Uses a smaller font size if the text doesn't fit in one line. */
  readonly shrinks?: boolean
  readonly style?: StyleProp<TextStyle>
  /** Makes the text a link. */
  readonly onPress?: () => void
  readonly testID?: string
  readonly children: ReactNode
}

/** Use this component for every text of the app. It ignores the text size in the system settings. */
export function Text({
  kind = 'body',
  color,
  centered,
  isHeader,
  shrinks = false,
  lines = shrinks ? 1 : undefined,
  style,
  onPress,
  testID,
  children,
}: TextProps) {
  const press = useTextPressFeedback()
  const language = useLanguage()
  const kindStyle = language === 'th' ? readableInThai(textStyles[kind]) : textStyles[kind]
  const { fontWeight, fontSize = 0 } = StyleSheet.flatten([kindStyle, style])
  const shrinking = useShrinkingText(shrinks, fontSize)
  const content = lines === 1 ? children : withWholeWords(children)
  return (
    <NativeText
      allowFontScaling={false}
      accessibilityRole={onPress ? 'link' : isHeader ? 'header' : undefined}
      aria-label={labelWithoutJoiners(content)}
      numberOfLines={lines}
      {...shrinking}
      textBreakStrategy={centered ? 'balanced' : undefined}
      lineBreakStrategyIOS="push-out"
      onPress={onPress && (() => onPress())}
      {...(onPress && { ...pressWithKey('Enter', onPress), ...press.handlers })}
      testID={testID}
      style={[
        defaultColor,
        kindStyle,
        color && { color: colors[color] },
        { fontFamily: fontFamily(language, fontWeight !== '400'), ...noSingleWord },
        centered && (lines === 1 ? centeredLine : centeredText),
        style,
        press.style,
      ]}
    >
      {content}
    </NativeText>
  )
}

/** Thai letters have small details, so they need a larger font size than the smallest `textStyles`. */
const readableInThai = (style: TextStyle): TextStyle =>
  style.fontSize && style.fontSize < fontSizes.caption ? { ...style, ...smallestThaiText } : style

const smallestThaiText = { fontSize: fontSizes.caption, lineHeight: textStyles.caption.lineHeight }

const defaultColor = { color: colors.text } as const

function withWholeWords(content: ReactNode): ReactNode {
  if (typeof content === 'string') return keepWordsWhole(content)
  return Array.isArray(content)
    ? Children.map(content, (part) => (typeof part === 'string' ? keepWordsWhole(part) : part))
    : content
}

/** Screen readers mispronounce words that contain word joiners, which are invisible characters. */
function labelWithoutJoiners(content: ReactNode): string | undefined {
  const text = textOf(content)
  // Nested texts have no word joiners yet, so check whether they contain Thai or Chinese.
  const hasJoiners = typeof content === 'string' ? text.includes('\u2060') : /[ก-๎一-鿿]/.test(text)
  return hasJoiners ? withoutJoiners(text) : undefined
}

const textOf = (content: ReactNode): string =>
  typeof content === 'string'
    ? content
    : Children.toArray(content)
        .map((part) => (isValidElement<PropsWithChildren>(part) ? textOf(part.props.children) : part))
        .join('')

/** Don't use the shorthand `textWrap`. It would override `white-space: nowrap`. */
const noSingleWord = { textWrapStyle: 'pretty' } as const

export const TextLink = (link: Pick<TextProps, 'kind' | 'onPress' | 'children'>) => (
  <Text {...link} color="primary" style={underlined} />
)

const underlined = { textDecorationLine: 'underline' } as const
/** Without `maxWidth`, a long text would be wider than its parent. */
const centeredLine = { textAlign: 'center', maxWidth: '100%' } as const
const centeredText = { ...centeredLine, textWrapStyle: 'balance' } as const
