import type { LucideIcon } from 'lucide-react-native'
import { type ReactNode, useMemo, useState } from 'react'
import { StyleSheet, type TextStyle, View } from 'react-native'
import { type MarkedStyles, Renderer, useMarkdown } from 'react-native-marked'
import type { Language } from '../core/language'
import { fontFamily } from '../platform/fonts'
import { absoluteAddress } from '../session/build_settings'
import { push } from './navigation/navigation'
import { NetworkImage } from './pictures/network_image'
import { Text } from './text'
import { useLanguage } from './texts'
import { colors, space, textStyles } from './theme'
import { keepWordsWhole } from './whole_words'

interface MarkdownProps {
  readonly text: string
  readonly kind?: keyof typeof textStyles
  readonly color?: keyof typeof colors
  readonly strongColor?: keyof typeof colors
  readonly centered?: boolean
  /** Actions for links in the text: `{ '#privacy': showPrivacy }`. */
  readonly anchors?: Readonly<Record<string, () => void>>
  /** Icons for images in the text: `{ 'assets/icons/morning.svg': Sun }`. */
  readonly icons?: Readonly<Record<string, LucideIcon>>
  /** By default, links open in the app's web view. */
  readonly onLink?: (url: string) => void
}

export function Markdown({
  text,
  kind = 'body',
  color = 'text',
  strongColor = color === 'textSoft' ? 'text' : color,
  centered,
  anchors,
  icons,
  onLink,
}: MarkdownProps) {
  const language = useLanguage()
  const renderer = useMemo(
    () => new SafeRenderer(kind, centered, anchors, icons, onLink),
    [kind, centered, anchors, icons, onLink],
  )
  const styles = useMemo(() => stylesFor(kind, color, strongColor, language), [kind, color, strongColor, language])
  return <View style={layout.paragraphs}>{useMarkdown(text, { renderer, styles })}</View>
}

class SafeRenderer extends Renderer {
  constructor(
    private readonly kind: keyof typeof textStyles,
    private readonly centered = false,
    private readonly anchors: NonNullable<MarkdownProps['anchors']> = {},
    private readonly icons: NonNullable<MarkdownProps['icons']> = {},
    private readonly onLink?: MarkdownProps['onLink'],
  ) {
    super({ selectable: false })
  }

  /** For a paragraph, `text` is an array. */
  override text(text: string | ReactNode[], style?: TextStyle): ReactNode {
    if (typeof text === 'string') return super.text(keepWordsWhole(text), style)
    return (
      <Text key={this.getKey()} kind={this.kind} centered={this.centered}>
        {text}
      </Text>
    )
  }

  override link(label: string | ReactNode[], href: string): ReactNode {
    const open = this.anchors[href.replace('/#', '#')] ?? this.linkHandler(href, label)
    return (
      <Text key={this.getKey()} kind={this.kind} color={open && 'primary'} onPress={open} style={open && layout.link}>
        {label}
      </Text>
    )
  }

  override heading(text: string | ReactNode[], style?: TextStyle): ReactNode {
    return (
      <Text key={this.getKey()} isHeader centered={this.centered} style={style}>
        {text}
      </Text>
    )
  }

  override html(): ReactNode {
    return null
  }

  /** Shows only the text of other URLs, because they could refer to files on the device. */
  override image(url: string, label?: string): ReactNode {
    const Icon = Object.hasOwn(this.icons, url) ? this.icons[url] : undefined
    if (Icon) {
      return (
        <View key={this.getKey()} role="img" aria-label={label}>
          <Icon size={24} color={colors.primary} aria-hidden />
        </View>
      )
    }
    if (/^https?:/i.test(url)) return <Picture key={this.getKey()} url={url} label={label} />
    return label ? this.text(label) : null
  }

  private linkHandler(href: string, label: string | ReactNode[]): (() => void) | undefined {
    const { onLink } = this
    if (onLink) return () => onLink(href)
    const title = typeof label === 'string' ? label : undefined
    const url = absoluteAddress(href.replace(/^http:/i, 'https:'))
    return url && /^https?:/.test(url) ? () => void push('/webview', { title, url }) : undefined
  }
}

function Picture({ url, label }: { readonly url: string; readonly label?: string }) {
  const [ratio, setRatio] = useState(16 / 9)
  return (
    <View style={{ aspectRatio: ratio }}>
      <NetworkImage url={url} label={label} width="100%" height="100%" fit="contain" onRatio={setRatio} />
    </View>
  )
}

function stylesFor(
  kind: keyof typeof textStyles,
  color: keyof typeof colors,
  strongColor: keyof typeof colors,
  language: Language,
): MarkedStyles {
  const look = { ...textStyles[kind], color: colors[color] }
  const text = { ...look, fontFamily: fontFamily(language, look.fontWeight === '600') }
  const bold = {
    ...look,
    color: colors[strongColor],
    fontFamily: fontFamily(language, true),
    fontWeight: '600',
  } as const
  const heading = { ...bold, borderBottomWidth: 0, marginVertical: 0, paddingBottom: 0 }
  return {
    text,
    em: text,
    strong: bold,
    strikethrough: text,
    li: text,
    paragraph: { paddingVertical: 0 },
    h1: { ...heading, ...textStyles.title_2 },
    h2: { ...heading, ...textStyles.title_3 },
    h3: { ...heading, ...textStyles.headline },
  }
}

const layout = StyleSheet.create({
  paragraphs: { gap: space.s },
  link: { textDecorationLine: 'underline' },
})
