import type { ComponentProps } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { Text } from '../../ui/text'

interface FormerPriceProps extends Pick<ComponentProps<typeof Text>, 'kind'> {
  readonly price: string
}

export function FormerPrice({ price, kind }: FormerPriceProps) {
  const { t } = useTranslation()
  return (
    <View accessible aria-label={t('marketplacePage.formerPrice', { price })}>
      <Text kind={kind} color="textSoft" style={styles.price}>
        {price}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({ price: { textDecorationLine: 'line-through' } })
