import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CareBillingData } from '../../../api/care/billing'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { bahtText, dateText } from '../../../ui/formats'
import { useHasPageBelow } from '../../../ui/navigation/back_press'
import { push, replaceAll } from '../../../ui/navigation/navigation'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { ListRow } from '../../../ui/row'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, space } from '../../../ui/theme'
import { CarePaymentActivityBloc, CarePaymentActivityPageLoaded } from './care_payment_activity_bloc'

export function CareActivityPage() {
  const { t } = useTranslation()
  const hasPageBelow = useHasPageBelow()
  const bloc = useBloc(() => new CarePaymentActivityBloc())
  const { status, errorMessage, billings, careMember, packages } = useBlocState(bloc, (state) => state)
  const load = () => bloc.add(new CarePaymentActivityPageLoaded())
  useEffect(() => bloc.add(new CarePaymentActivityPageLoaded()), [bloc])
  return (
    <Page title={t('carePaymentActivityPage.title')} onBack={hasPageBelow ? undefined : () => replaceAll('/dashboard')}>
      <LoadedContent status={status} errorMessage={errorMessage} data={careMember} onReload={load}>
        {(member) => (
          <ScrollContent onRefresh={load} style={styles.list}>
            {billings.length === 0 && <EmptyContent text={t('carePaymentActivityPage.nothing')} />}
            {billings.map((billing) => (
              <CarePaymentActivityCard
                key={billing.billingId}
                billing={billing}
                onPressed={() =>
                  push('/care-subscription-success', { currentBilling: billing, careMember: member, packages })
                }
              />
            ))}
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

interface ActivityCardProps {
  readonly billing: CareBillingData
  readonly onPressed: () => void
}

function CarePaymentActivityCard({ billing, onPressed }: ActivityCardProps) {
  const date = billing.startBillingDate ?? billing.createdAt
  return (
    <View style={styles.card}>
      <ListRow
        label={date ? dateText(date, 'dd MMMM yyyy') : ''}
        description="Velmor Care"
        end={
          <Text kind="headline" color="primary">
            {bahtText(billing.totalAmount ?? 0)}
          </Text>
        }
        onPress={onPressed}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  list: { gap: 12 },
  card: { ...AppBoxDecoration.card, paddingVertical: space.s },
})
