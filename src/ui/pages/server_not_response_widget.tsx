import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { FailureReason } from '../../api/load_and_send'
import { Button } from '../button'
import { Text } from '../text'
import { space } from '../theme'
import { whyItFailed } from '../why_it_failed'

interface ServerNotResponseProps {
  readonly message: FailureReason
  readonly onReload?: () => void
}

/** Shown instead of content that failed to load. */
export function ServerNotResponseWidget({ message, onReload }: ServerNotResponseProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.panel} testID="load_failed">
      <Image source={require('../../../assets/images/server_error.png')} style={styles.picture} />
      <Text kind="title_2" isHeader centred>
        {t('error.loadFailed')}
      </Text>
      <Text centred>{whyItFailed(message)}</Text>
      {onReload && (
        <Button label={t('app.tryAgain')} kind="outlined" onPress={onReload} style={styles.button} testID="reload" />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  panel: { width: '100%', alignItems: 'center', gap: space.s, padding: 28, paddingVertical: space.xxl },
  picture: { width: 240, height: 200 },
  button: { minWidth: 175, marginTop: space.s },
})
