import { useTranslation } from 'react-i18next'
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import type { MarketplaceCategory } from '../../../api/shop/product'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { SectionHeading } from './section_heading'

interface CategoryRowProps {
  readonly categories: readonly MarketplaceCategory[]
  readonly onPressed: (category: MarketplaceCategory) => void
}

export function CategoryRow({ categories, onPressed }: CategoryRowProps) {
  const { t } = useTranslation()
  const width = Math.min(160, useWindowDimensions().width * 0.3)
  return (
    <View>
      <SectionHeading title={t('marketplacePage.categories')} />
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
        {categories.map((category, index) => (
          <Tappable
            // biome-ignore lint/suspicious/noArrayIndexKey: two categories can have the same name
            key={index}
            role="button"
            aria-label={category.name ?? ''}
            onPress={() => onPressed(category)}
            style={[styles.category, { width }]}
          >
            <NetworkImage url={category.imageUrl} width="100%" height={width * 0.8} placeholder={null} />
            <Text kind="caption_bold" lines={2} centered style={styles.name}>
              {category.name ?? ''}
            </Text>
          </Tappable>
        ))}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { gap: 12, paddingHorizontal: space.m, paddingVertical: space.xs },
  category: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  name: { flexGrow: 1, padding: space.s, backgroundColor: colors.surface },
})
