import { type ComponentProps, memo, type ReactElement, useCallback, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native'
import { isFeatureEnabled } from '../../../api/app/app_feature'
import { useBlocState, useSession } from '../../../ui/bloc_hooks'
import { useDashboard } from '../../../ui/dashboard_context'
import { pageContent, useRefreshControl } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { column, space } from '../../../ui/theme'
import { GroupHeading } from './group_heading'
import { IntroRow } from './intro_row'
import { ReferYourFriends } from './refer_your_friends'
import type { GroupReport, ReportBloc, ReportModel } from './report_bloc'
import { ReportItemWidget } from './report_item_widget'
import { FailedTracking, TrackingKitWidget } from './tracking_kit_widget'

interface ReportListProps {
  readonly bloc: ReportBloc
  readonly top: ReactElement
  readonly onRefresh: () => void
}

type Row = { readonly key: string } & (
  | { readonly heading: string; readonly isFirst: boolean }
  | { readonly reports: readonly ReportModel[] }
)

export function ReportList({ bloc, top, onRefresh }: ReportListProps) {
  const { t } = useTranslation()
  const groups = useBlocState(bloc, (state) => state.groupReports)
  const trackings = useBlocState(bloc, (state) => state.trackings)
  const hasTrackingFailed = useBlocState(bloc, (state) => state.hasTrackingFailed)
  const packageName = useBlocState(bloc, (state) => state.packageName)
  const dashboard = useDashboard()
  const isMarketplaceEnabled = useBlocState(dashboard, (state) => isFeatureEnabled(state.appFeatures, 'marketplace'))
  const canRefer = useBlocState(dashboard, (state) => isFeatureEnabled(state.appFeatures, 'referral'))
  const isGuest = useSession((user) => user.isGuest)
  const canUpgradePackage = useSession((user) => user.canUpgradePackage)
  const wasPremium = useBlocState(bloc, (state) => state.isPremium)
  const isJustUpgraded = useSession((user) => user.isPremium) && !wasPremium
  const hasTracking = trackings.length > 0
  const refreshControl = useRefreshControl(onRefresh)

  const columnCount = useColumnCount()
  const rows = useMemo(() => rowsOf(groups, columnCount), [groups, columnCount])
  const renderRow = useCallback(
    ({ item: row }: { readonly item: Row }) =>
      'heading' in row ? (
        <GroupHeading title={row.heading}>{row.isFirst && canRefer && !isGuest && <ReferYourFriends />}</GroupHeading>
      ) : (
        <Cards
          reports={row.reports}
          {...{ columnCount, isMarketplaceEnabled, isGuest, canUpgradePackage, hasTracking, isJustUpgraded }}
        />
      ),
    [columnCount, canRefer, isMarketplaceEnabled, isGuest, canUpgradePackage, hasTracking, isJustUpgraded],
  )

  return (
    <FlatList
      data={rows}
      keyExtractor={({ key }) => key}
      renderItem={renderRow}
      ListHeaderComponent={
        <View style={styles.top}>
          {top}
          {groups.length > 0 && <IntroRow packageName={packageName} />}
          {hasTracking && <TrackingKitWidget trackings={trackings} />}
          {hasTrackingFailed && !hasTracking && <FailedTracking onReload={onRefresh} />}
        </View>
      }
      ListEmptyComponent={
        <Text color="textSoft" centered>
          {t('reportPage.noReport')}
        </Text>
      }
      refreshControl={refreshControl}
      contentContainerStyle={styles.content}
      initialNumToRender={6}
      // The list renders up to 50 screens in advance, so that scrolling stays smooth.
      windowSize={101}
      testID="reportPage_list"
    />
  )
}

interface CardsProps extends Omit<ComponentProps<typeof ReportItemWidget>, 'report'> {
  readonly reports: readonly ReportModel[]
  readonly columnCount: number
}

const Cards = memo(function Cards({ reports, columnCount, ...common }: CardsProps) {
  return (
    <View style={styles.row}>
      {Array.from({ length: columnCount }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the columns keep their order
        <View key={index} style={styles.cell}>
          {reports[index] && <ReportItemWidget report={reports[index]} {...common} />}
        </View>
      ))}
    </View>
  )
})

const GAP = space.s
const MAX_CARD_WIDTH = 250

function useColumnCount(): number {
  const { width } = useWindowDimensions()
  const available = Math.min(width, column.maxWidth) - 2 * space.m
  return Math.ceil((available + GAP) / (MAX_CARD_WIDTH + GAP))
}

function rowsOf(groups: readonly GroupReport[], columnCount: number): readonly Row[] {
  return groups.flatMap(({ groupName, reports }, index): Row[] => [
    { key: `${index}`, heading: groupName ?? '', isFirst: index === 0 },
    ...Array.from({ length: Math.ceil(reports.length / columnCount) }, (_, row) => ({
      key: `${index}-${row}`,
      reports: reports.slice(row * columnCount, (row + 1) * columnCount),
    })),
  ])
}

const styles = StyleSheet.create({
  content: { ...pageContent, gap: GAP, paddingTop: space.s },
  top: { gap: space.m },
  row: { flexDirection: 'row', gap: GAP },
  cell: { flex: 1, paddingBottom: space.xs },
})
