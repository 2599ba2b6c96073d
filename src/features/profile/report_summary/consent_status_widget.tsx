import CircleCheck from 'lucide-react-native/icons/circle-check'
import CircleDashed from 'lucide-react-native/icons/circle-dashed'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { ConsentStatuses } from '../../../api/accounts/consent'
import { path } from '../../../api/path'
import { build } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { push } from '../../../ui/navigation/navigation'
import { ListRow } from '../../../ui/row'
import { Text } from '../../../ui/text'
import { currentLanguage } from '../../../ui/texts'
import { colors, space } from '../../../ui/theme'

interface ConsentStatusProps {
  readonly consents: readonly ConsentStatuses[]
  /** Called when the user returns from a report. Users give their consent in the reports. */
  readonly onViewed: () => void
}

export function ConsentStatusWidget({ consents, onViewed }: ConsentStatusProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.list}>
      {consents.map(({ productKey, productName, consentStatus }) => (
        <ListRow
          key={productKey}
          label={(productKey && productName) || t('error.loadFailed')}
          picture={
            consentStatus ? (
              <CircleCheck color={colors.primary} aria-hidden />
            ) : (
              <CircleDashed color={colors.textSoft} aria-hidden />
            )
          }
          end={!consentStatus && <Text color="primary">{t('reportSummary.view')}</Text>}
          onPress={() => void view(productKey, productName).then(onViewed)}
        />
      ))}
    </View>
  )
}

async function view(productKey: string | null, title: string | null): Promise<void> {
  const { kitCode } = userRepository
  if (!productKey || !kitCode) return
  const url = build().BASE_API_URL + path`report/${productKey}/${kitCode}/${currentLanguage()}`
  await push('/view-report', { url, title, productKey })
}

const styles = StyleSheet.create({
  // Aligns the icons with the text above.
  list: { marginHorizontal: -space.m },
})
