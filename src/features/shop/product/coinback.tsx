import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { CoinFormat } from '../../../core/number_format'
import { build } from '../../../session/build_settings'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'

export function CoinbackLabelWidget({ width }: { readonly width: number }) {
  const url = `${build().CDN_URL}/velmor-coins/dist/product-coinback-label.png`
  const [ratio, setRatio] = useState(5)
  return (
    <NetworkImage
      url={url}
      width={width}
      height={width / ratio}
      onRatio={setRatio}
      placeholder={null}
      whenFailed={null}
    />
  )
}

export function CoinbackValueLabelWidget({ coins }: { readonly coins: number | null }) {
  const { t } = useTranslation()
  const amount = CoinFormat.format(coins ?? 0)
  const label = t('marketplacePage.getCoinback', { coins: t('marketplaceCheckoutPage.coins', { coins: amount }) })
  return (
    <View accessible aria-label={label} style={styles.row}>
      <Text kind="footnote" color="accent">
        {t('marketplacePage.getCoinback', { coins: amount })}
      </Text>
      <Image source={require('../../../../assets/images/coin.png')} alt="" style={styles.coin} />
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  coin: { width: 16, height: 16 },
})
