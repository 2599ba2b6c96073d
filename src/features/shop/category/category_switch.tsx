import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { ScrollView, StyleSheet, View } from 'react-native'
import type { MarketplaceCategory } from '../../../api/shop/product'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space, touchTarget } from '../../../ui/theme'

interface CategorySwitchProps {
  readonly categories: readonly MarketplaceCategory[]
  readonly chosen: string
  readonly onChosen: (name: string) => void
}

export function CategorySwitch({ categories, chosen, onChosen }: CategorySwitchProps) {
  const { t } = useTranslation()
  const scrollView = useRef<ScrollView>(null)
  const offsets = useRef(new Map<string, number>()).current
  const scrollToCategory = (name: string, animated: boolean) =>
    scrollView.current?.scrollTo({ x: (offsets.get(name) ?? 0) - space.xxl, animated })
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls only when the selection changes
  useEffect(() => scrollToCategory(chosen, true), [chosen])

  const names = [...new Set(categories.map(({ name }) => name ?? ''))]
  return (
    <View>
      <ScrollView ref={scrollView} horizontal showsHorizontalScrollIndicator={false}>
        <View role="radiogroup" aria-label={t('marketplacePage.categories')} style={styles.content}>
          {names.map((name) => {
            const isChosen = name === chosen
            return (
              <Tappable
                key={name}
                role="radio"
                aria-label={name}
                aria-checked={isChosen}
                onPress={() => onChosen(name)}
                onLayout={({ nativeEvent }) => {
                  offsets.set(name, nativeEvent.layout.x)
                  if (isChosen) scrollToCategory(name, false)
                }}
                style={styles.segment}
              >
                <View style={[styles.pill, isChosen && styles.chosen]}>
                  <Text kind="subheadline" color={isChosen ? 'onPrimary' : 'textSoft'} lines={1}>
                    {name}
                  </Text>
                </View>
              </Tappable>
            )
          })}
        </View>
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  content: { flexDirection: 'row', gap: space.s, paddingHorizontal: space.m, paddingBottom: space.s },
  segment: { height: touchTarget, justifyContent: 'center' },
  pill: {
    height: 36,
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.round,
    backgroundColor: colors.field,
  },
  chosen: { backgroundColor: colors.primary },
})
