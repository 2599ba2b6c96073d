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
  const strip = useRef<ScrollView>(null)
  const places = useRef(new Map<string, number>()).current
  const show = (name: string, animated: boolean) =>
    strip.current?.scrollTo({ x: (places.get(name) ?? 0) - space.xxl, animated })
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls only when the selection changes
  useEffect(() => show(chosen, true), [chosen])

  const names = [...new Set(categories.map(({ name }) => name ?? ''))]
  return (
    <View>
      <ScrollView ref={strip} horizontal showsHorizontalScrollIndicator={false}>
        <View role="radiogroup" aria-label={t('marketplacePage.categories')} style={styles.strip}>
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
                  places.set(name, nativeEvent.layout.x)
                  if (isChosen) show(name, false)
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
  strip: { flexDirection: 'row', gap: space.s, paddingHorizontal: space.m, paddingBottom: space.s },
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
