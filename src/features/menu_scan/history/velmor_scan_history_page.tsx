import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { VelmorScanHistory } from '../../../api/menu_scan/scan_package'
import { inDeviceTime } from '../../../core/server_date'
import { Badge } from '../../../ui/badge'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { dateInFull, dateText, priceText } from '../../../ui/formats'
import { push } from '../../../ui/navigation/navigation'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'
import { useScan } from '../scan_navigation'
import { GetVelmorScanHistory } from '../velmor_scan_bloc'

export function VelmorScanHistoryPage() {
  const { t } = useTranslation()
  const bloc = useScan()
  useEffect(() => bloc.add(new GetVelmorScanHistory()), [bloc])
  const { status, errorMessage, history } = useBlocState(bloc, (state) => ({
    status: state.historyStatus,
    errorMessage: state.errorMessage,
    history: state.history,
  }))
  return (
    <Page title={t('marketplacePaymentHistoryPage.title', { context: 'scans' })}>
      <LoadedContent status={status} errorMessage={errorMessage} onReload={() => bloc.add(new GetVelmorScanHistory())}>
        {() => (
          <ScrollContent>
            {history.length === 0 && <EmptyHistory />}
            {history.map((purchase, index) => (
              <VelmorScanHistoryWidget key={purchase.orderHash ?? index} purchase={purchase} />
            ))}
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

function EmptyHistory() {
  const { t } = useTranslation()
  return (
    <EmptyContent
      picture={<Image source={require('../../../../assets/images/velmor_scan_tutorial.png')} style={styles.picture} />}
      text={t('marketplacePaymentHistoryPage.emptyHistory', { context: 'scans' })}
      button={
        <Button kind="outlined" label={t('velmorScan.buyScans')} onPress={() => void push('/velmor-scan-package')} />
      }
    />
  )
}

function VelmorScanHistoryWidget({ purchase }: { readonly purchase: VelmorScanHistory }) {
  const { t } = useTranslation()
  const { orderHash, paymentStatus, createdAt, amount, expirationDate, packageDetail } = purchase
  const date = createdAt ? inDeviceTime(createdAt) : { moment: Date.now(), clock: 'device' as const }
  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <Text kind="headline" style={styles.name}>
          {packageDetail?.description ?? ''}
        </Text>
        <Badge text={t(`marketplacePaymentHistoryPage.paymentStatus.${paymentStatus ?? 'INITIAL'}`)} />
      </View>
      <ValueRow label={t('marketplacePaymentHistoryPage.orderNumber')} value={orderHash ?? ''} />
      <ValueRow label={dateText(date, 'dd MMM yyyy, HH:mm')} value={priceText(amount, 'THB')} />
      {expirationDate && (
        <ValueRow label={t('velmorScan.expiresDate')} value={dateInFull(inDeviceTime(expirationDate))} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  picture: { width: 205, height: 205 },
  card: { ...AppBoxDecoration.card, gap: space.xs, padding: space.m },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flex: 1 },
})
