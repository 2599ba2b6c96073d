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
  /** Under this key, the page remembers if the card is open. */
  readonly storageKey: string
  /** True if a tap on the title opens the card. By default, only the button below the content does. */
  readonly hasTitleButton?: boolean
  readonly children: ReactNode
}

export function ExpansionCardWidget({
  title,
  initiallyExpanded = false,
  storageKey,
  hasTitleButton = false,
  children,
}: ExpansionCardProps) {
  const { t } = useTranslation()
  const [cardStates] = useState(cardStatesOfTopPage)
  const [isInitiallyOpen] = useState(() => cardStates.get(storageKey) ?? initiallyExpanded)
  const [isExpanded, setIsExpanded] = useState(isInitiallyOpen)
  const [isMounted, setIsMounted] = useState(isInitiallyOpen)
  const [contentHeight, setContentHeight] = useState(0)
  const [progress] = useState(() => new Animated.Value(isInitiallyOpen ? 1 : 0))

  useEffect(() => {
    const easing = Easing.in(Easing.ease)
    const animation = Animated.timing(progress, {
      toValue: isExpanded ? 1 : 0,
      duration: 200,
      easing,
      useNativeDriver: false,
    })
    animation.start(({ finished }) => finished && setIsMounted(isExpanded))
  }, [isExpanded, progress])

  function toggle(): void {
    if (!isExpanded) setIsMounted(true)
    cardStates.set(storageKey, !isExpanded)
    setIsExpanded(!isExpanded)
  }

  const label = t(isExpanded ? 'common.hide' : 'common.expand')
  const height = progress.interpolate({ inputRange: [0, 1], outputRange: [0, contentHeight] })
  const isMeasured = contentHeight > 0 || !isInitiallyOpen
  const arrow = <Icon name={isExpanded ? 'up' : 'down'} size={16} color={colors.primary} />
  return (
    <View style={[styles.card, isExpanded && styles.expanded]}>
      {hasTitleButton ? (
        <Tappable role="button" aria-expanded={isExpanded} onPress={toggle} style={[styles.title, styles.titleButton]}>
          <View style={styles.titleText}>{title}</View>
          {arrow}
        </Tappable>
      ) : (
        <View style={styles.title}>{title}</View>
      )}
      {isMounted && (
        <Animated.View style={[styles.clip, isMeasured && { height }]}>
          <View onLayout={({ nativeEvent }) => setContentHeight(nativeEvent.layout.height)}>{children}</View>
        </Animated.View>
      )}
      {!hasTitleButton && (
        <Tappable role="button" aria-label={label} aria-expanded={isExpanded} onPress={toggle} style={styles.toggle}>
          <Text kind="subheadline" color="primary">
            {label}
          </Text>
          {arrow}
        </Tappable>
      )}
    </View>
  )
}

type CardStates = Map<string, boolean>
const cardStatesByPage = new WeakMap<object, CardStates>()

function cardStatesOfTopPage(): CardStates {
  const page = topPage()
  const cardStates: CardStates = (page && cardStatesByPage.get(page)) ?? new Map()
  if (page) cardStatesByPage.set(page, cardStates)
  return cardStates
}

const styles = StyleSheet.create({
  card: { borderTopWidth: 1, borderBottomWidth: 1, borderColor: 'transparent', backgroundColor: colors.surface },
  expanded: { borderColor: colors.border },
  title: { padding: space.m },
  titleButton: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: space.s },
  titleText: { flex: 1 },
  clip: { overflow: 'hidden' },
  toggle: {
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
  },
})
