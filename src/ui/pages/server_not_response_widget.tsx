import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { FailureReason } from '../../api/load_and_send'
import { Button } from '../button'
import { failureMessage } from '../failure_message'
import { Text } from '../text'
import { space } from '../theme'

interface ServerNotResponseProps {
  readonly message: FailureReason
  readonly onReload?: () => void
}

export function ServerNotResponseWidget({ message, onReload }: ServerNotResponseProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.panel} testID="load_failed">
      <Image source={require('../../../assets/images/server_error.png')} style={styles.picture} />
      <Text kind="title_2" isHeader centered>
        {t('error.loadFailed')}
      </Text>
      <Text centered>{failureMessage(message)}</Text>
      {onReload && (
        <Button label={t('error.refresh')} kind="outlined" onPress={onReload} style={styles.button} testID="reload" />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  panel: { width: '100%', alignItems: 'center', gap: space.s, padding: 28, paddingVertical: space.xxl },
  picture: { width: 240, height: 200 },
  button: { minWidth: 175, marginTop: space.s },
})
