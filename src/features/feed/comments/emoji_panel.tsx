import { FlashList } from '@shopify/flash-list'
import Apple from 'lucide-react-native/icons/apple'
import Clock from 'lucide-react-native/icons/clock'
import Heart from 'lucide-react-native/icons/heart'
import Lightbulb from 'lucide-react-native/icons/lightbulb'
import PawPrint from 'lucide-react-native/icons/paw-print'
import Plane from 'lucide-react-native/icons/plane'
import Smile from 'lucide-react-native/icons/smile'
import Trophy from 'lucide-react-native/icons/trophy'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Animated, StyleSheet, View } from 'react-native'
import { sharedPrefs } from '../../../session/shared_prefs'
import { nativeDriver, useReducedMotion } from '../../../ui/motion'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, radius, space, touchTarget } from '../../../ui/theme'
import { type Emoji, type EmojiKind, emojiOf, inAllSkinTones } from './emoji'

const tabs = {
  recent: Clock,
  smileys: Smile,
  nature: PawPrint,
  food: Apple,
  activities: Trophy,
  travel: Plane,
  objects: Lightbulb,
  symbols: Heart,
} as const satisfies Record<EmojiKind | 'recent', typeof Clock>

type Tab = keyof typeof tabs
const tabNames = Object.keys(tabs) as Tab[]

const MAX_RECENT = 28
const COLUMNS = 7

export function EmojiPanel({ onPicked }: { readonly onPicked: (emoji: string) => void }) {
  const { t } = useTranslation()
  const [tab, setTab] = useState<Tab>('smileys')
  // A copy of the list, so that recent emoji don't change places after each tap.
  const [emoji, setEmoji] = useState(() => emojiOf('smileys'))
  const [tones, setTones] = useState<readonly string[]>([])

  function open(next: Tab): void {
    setTab(next)
    setTones([])
    setEmoji(next === 'recent' ? sharedPrefs.values.recentEmoji.map((text) => ({ text })) : emojiOf(next))
  }

  function pick(text: string): void {
    setTones([])
    const others = sharedPrefs.values.recentEmoji.filter((other) => other !== text)
    void sharedPrefs.update({ recentEmoji: [text, ...others].slice(0, MAX_RECENT) })
    onPicked(text)
  }

  return (
    <View style={styles.panel} testID="emoji_panel">
      <Tabs current={tab} onPress={open} />
      <View style={styles.grid}>
        <FlashList<Emoji>
          key={tab}
          data={emoji}
          numColumns={COLUMNS}
          keyExtractor={({ text }) => text}
          renderItem={({ item: { text, hasSkinTones } }) => (
            <EmojiButton
              text={text}
              onPress={() => pick(text)}
              onLongPress={hasSkinTones ? () => setTones(inAllSkinTones(text)) : undefined}
            />
          )}
          ListEmptyComponent={
            <Text kind="subheadline" color="textSoft" centered style={styles.empty}>
              {t('feedCommentPage.emoji.noRecents')}
            </Text>
          }
          keyboardShouldPersistTaps="handled"
        />
        {tones.length > 0 && (
          <View style={styles.tones} testID="skin_tones">
            {tones.map((text) => (
              <EmojiButton key={text} text={text} onPress={() => pick(text)} />
            ))}
          </View>
        )}
      </View>
    </View>
  )
}

interface TabsProps {
  readonly current: Tab
  readonly onPress: (tab: Tab) => void
}

function Tabs({ current, onPress }: TabsProps) {
  const { t } = useTranslation()
  const isMotionReduced = useReducedMotion()
  const [width, setWidth] = useState(0)
  const index = tabNames.indexOf(current)
  const [position] = useState(() => new Animated.Value(index))
  useEffect(() => {
    Animated.timing(position, { toValue: index, duration: isMotionReduced ? 0 : 300, ...nativeDriver }).start()
  }, [position, index, isMotionReduced])
  return (
    <View role="tablist" onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width / tabNames.length)}>
      <View style={styles.tabs}>
        {tabNames.map((tab) => {
          const TabIcon = tabs[tab]
          return (
            <Tappable
              key={tab}
              role="tab"
              aria-label={t(`feedCommentPage.emoji.${tab}`)}
              aria-selected={tab === current}
              onPress={() => onPress(tab)}
              style={styles.tab}
            >
              <TabIcon size={20} color={tab === current ? colors.primary : colors.textSoft} aria-hidden />
            </Tappable>
          )
        })}
      </View>
      <Animated.View
        style={[styles.mark, { width, transform: [{ translateX: Animated.multiply(position, width) }] }]}
      />
    </View>
  )
}

interface EmojiButtonProps {
  readonly text: string
  readonly onPress: () => void
  readonly onLongPress?: () => void
}

/** The emoji is also the label, because screen readers can read out emoji. */
const EmojiButton = ({ text, ...presses }: EmojiButtonProps) => (
  <Tappable role="button" aria-label={text} {...presses} style={styles.emoji}>
    <Text style={styles.drawing}>{text}</Text>
  </Tappable>
)

const styles = StyleSheet.create({
  panel: { height: 250 },
  tabs: { flexDirection: 'row' },
  tab: { flex: 1, height: touchTarget, alignItems: 'center', justifyContent: 'center' },
  mark: { height: 2, borderRadius: 1, backgroundColor: colors.primary },
  grid: { flex: 1, paddingTop: space.xs },
  emoji: { flex: 1, minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  drawing: { fontSize: 28, lineHeight: 40 },
  empty: { paddingVertical: space.xl },
  tones: {
    ...AppBoxDecoration.card,
    position: 'absolute',
    top: space.s,
    left: 0,
    right: 0,
    flexDirection: 'row',
    borderRadius: radius.m,
  },
})
