import { useState } from 'react'
import { View } from 'react-native'
import { CountDownWidget } from '../../src/ui/count_down_widget'
import { ExpansionCardWidget } from '../../src/ui/expansion_card_widget'
import { getCarePackageAsset } from '../../src/ui/packages/package_styles'
import { scanCode } from '../../src/ui/pictures/barcode_scanner_widget'
import { ImageSlider } from '../../src/ui/pictures/image_slider'
import { Text } from '../../src/ui/text'
import { colors, space } from '../../src/ui/theme'
import { Opened } from '../opened'

export const CountDowns = () => {
  const [now] = useState(Date.now)
  const item = { backgroundColor: colors.field, borderRadius: 4 }
  const common = { itemSize: 36, itemStyle: item, blinkBelowMinutes: 5, onEnd: () => {} }
  return (
    <View style={{ padding: space.m, gap: space.m }}>
      <CountDownWidget endTime={now + 100 * 3600_000} {...common} />
      <CountDownWidget endTime={now + 299_000} {...common} />
      <CountDownWidget endTime={now - 1000} {...common} />
    </View>
  )
}

export const Expansion = () => (
  <View style={{ gap: space.m }}>
    {[true, false].map((isOpen) => (
      <ExpansionCardWidget
        key={String(isOpen)}
        storageKey={String(isOpen)}
        initiallyExpanded={isOpen}
        title={<Text kind="headline">January</Text>}
      >
        <Text style={{ padding: space.m }}>Vitamins for 30 days, delivered on the 4th</Text>
      </ExpansionCardWidget>
    ))}
  </View>
)

export const Slider = () => <ImageSlider urls={[getCarePackageAsset('gold'), getCarePackageAsset('silver')]} />

export const Scanner = () => <Opened by={scan} />
const scan = async () => {
  document.title = `Read: ${await scanCode({ formats: ['qr', 'code128'] })}`
}
