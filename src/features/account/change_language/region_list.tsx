import { Image } from 'expo-image'
import { ScrollView, StyleSheet, View } from 'react-native'
import type { LocationData } from '../../../api/locations/location_repository'
import { ChoiceList, ChoiceRow } from '../../../ui/row'
import { colors, space } from '../../../ui/theme'

const MAIN_REGION_COUNT = 3

interface RegionListProps {
  readonly regions: readonly LocationData[]
  readonly chosen: LocationData | null
  readonly onChosen: (region: LocationData) => void
}

export function RegionList({ regions, chosen, onChosen }: RegionListProps) {
  return (
    <ScrollView contentContainerStyle={styles.list}>
      <ChoiceList>
        {regions.map((region, index) => (
          <View key={region.key} style={index === MAIN_REGION_COUNT && styles.lineAbove}>
            <ChoiceRow
              label={`${region.locationName ?? ''} (${region.currency ?? ''})`}
              picture={<Flag url={region.flag} />}
              isChosen={region.locationName === chosen?.locationName}
              onPress={() => onChosen(region)}
              testID={`region_${region.key}`}
            />
          </View>
        ))}
      </ChoiceList>
    </ScrollView>
  )
}

export function Flag({ url }: { readonly url: string | null | undefined }) {
  return <Image source={url} style={styles.flag} contentFit="cover" accessibilityLabel="" />
}

const styles = StyleSheet.create({
  list: { padding: space.s },
  lineAbove: { borderTopWidth: 1, borderColor: colors.border },
  flag: { width: 32, height: 22, borderRadius: 4, borderWidth: 1, borderColor: colors.border },
})
