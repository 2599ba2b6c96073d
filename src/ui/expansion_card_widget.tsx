import { type ReactNode, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Animated, Easing, StyleSheet, View } from 'react-native'
import { Icon } from './icon'
import { topPage } from './navigation/navigation'
import { Tappable } from './tappable'
import { Text } from './text'
import { colors, space, touchTarget } from './theme'

interface ExpansionCardProps {
  readonly title: ReactNode
  readonly initiallyExpanded?: boolean
  /** Under this name the page remembers how the card was left, for when it scrolls back into sight. */
  readonly storageKey: string
  readonly children: ReactNode
}

/** A card whose content opens and closes below its title. */
export function ExpansionCardWidget({ title, initiallyExpanded = false, storageKey, children }: ExpansionCardProps) {
  const { t } = useTranslation()
  const [cards] = useState(cardsOfThisPage)
  const [isOpenAtFirst] = useState(() => cards.get(storageKey) ?? initiallyExpanded)
  const [isExpanded, setIsExpanded] = useState(isOpenAtFirst)
  const [isBuilt, setIsBuilt] = useState(isOpenAtFirst)
  const [contentHeight, setContentHeight] = useState(0)
  const [open] = useState(() => new Animated.Value(isOpenAtFirst ? 1 : 0))

  useEffect(() => {
    const easing = Easing.in(Easing.ease)
    const opening = Animated.timing(open, {
      toValue: isExpanded ? 1 : 0,
      duration: 200,
      easing,
      useNativeDriver: false,
    })
    opening.start(({ finished }) => finished && setIsBuilt(isExpanded))
  }, [isExpanded, open])

  function toggle(): void {
    if (!isExpanded) setIsBuilt(true)
    cards.set(storageKey, !isExpanded)
    setIsExpanded(!isExpanded)
  }

  const label = t(isExpanded ? 'common.hide' : 'common.expand')
  const height = open.interpolate({ inputRange: [0, 1], outputRange: [0, contentHeight] })
  const isMeasured = contentHeight > 0 || !isOpenAtFirst
  return (
    <View style={[styles.card, isExpanded && styles.expanded]}>
      <View style={styles.title}>{title}</View>
      {isBuilt && (
        <Animated.View style={[styles.clip, isMeasured && { height }]}>
          <View onLayout={({ nativeEvent }) => setContentHeight(nativeEvent.layout.height)}>{children}</View>
        </Animated.View>
      )}
      <Tappable role="button" aria-label={label} aria-expanded={isExpanded} onPress={toggle} style={styles.toggle}>
        <Text kind="subheadline" color="primary">
          {label}
        </Text>
        <Icon name={isExpanded ? 'up' : 'down'} size={16} color={colors.primary} />
      </Tappable>
    </View>
  )
}

type Cards = Map<string, boolean>
const cardsByPage = new WeakMap<object, Cards>()

function cardsOfThisPage(): Cards {
  const page = topPage()
  const cards: Cards = (page && cardsByPage.get(page)) ?? new Map()
  if (page) cardsByPage.set(page, cards)
  return cards
}

const styles = StyleSheet.create({
  card: { borderTopWidth: 1, borderBottomWidth: 1, borderColor: 'transparent', backgroundColor: colors.surface },
  expanded: { borderColor: colors.border },
  title: { padding: space.m },
  clip: { overflow: 'hidden' },
  toggle: {
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
  },
})
