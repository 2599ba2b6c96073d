import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { ContactLineWidget } from '../../../ui/contact_line'
import { SegmentedControl } from '../../../ui/forms/segmented_control'
import type { Routes } from '../../../ui/navigation/navigation'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { column, space } from '../../../ui/theme'
import { CareCycleCardWidget } from './care_cycle_card'
import {
  CareSubscriptionHistoryBloc,
  CareSubscriptionHistoryPageLoaded,
  type CareSubscriptionHistoryState,
  CareSubscriptionHistoryTabChanged,
} from './care_subscription_history_bloc'

/** Lists the supplement cycles with their delivery status. */
export function CareSubscriptionHistory({ cycleId }: Routes['/care-tracking']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new CareSubscriptionHistoryBloc())
  const state = useBlocState(bloc, (current) => current)
  const { tab, status, errorMessage } = state
  const load = () => bloc.add(new CareSubscriptionHistoryPageLoaded())
  useEffect(() => bloc.add(new CareSubscriptionHistoryPageLoaded()), [bloc])
  return (
    <Page title={t('careSubscriptionHistoryPage.title')} actions={<ContactLineWidget />}>
      <View style={styles.tabs}>
        <SegmentedControl
          label={t('careSubscriptionHistoryPage.title')}
          segments={[
            { value: 'current', label: t('careSubscriptionHistoryPage.current') },
            { value: 'history', label: t('careSubscriptionHistoryPage.history') },
          ]}
          chosen={tab}
          onChosen={(chosen) => bloc.add(new CareSubscriptionHistoryTabChanged({ tab: chosen }))}
        />
      </View>
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load}>
        {() => (
          // The key resets the scroll position when the tab changes.
          <ScrollContent key={tab} onRefresh={load} style={styles.list}>
            <Cycles state={state} cycleId={cycleId} />
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

interface CyclesProps {
  readonly state: CareSubscriptionHistoryState
  /** Cycle whose card is open at first. Defaults to the first cycle. */
  readonly cycleId?: number | null
}

function Cycles({ state: { tab, cycles, allPackages }, cycleId }: CyclesProps) {
  const { t } = useTranslation()
  const visibleCycles = cycles[tab]
  if (visibleCycles.length === 0) {
    const reason = tab === 'history' ? 'noSubscriptionFound' : cycles.history.length > 0 ? 'noCurrent' : 'consultBefore'
    return <EmptyContent text={t(`careSubscriptionHistoryPage.${reason}`)} />
  }
  return visibleCycles.map((cycle, index) => (
    <CareCycleCardWidget
      key={cycle.cycleId ?? `at ${index}`}
      historyItem={cycle}
      carePackageData={allPackages.find(({ name }) => name === cycle.package)}
      initiallyExpanded={cycleId == null ? index === 0 : cycle.cycleId === cycleId}
    />
  ))
}

const styles = StyleSheet.create({
  tabs: { ...column, paddingHorizontal: space.m, paddingBottom: space.s },
  list: { gap: 12 },
})
