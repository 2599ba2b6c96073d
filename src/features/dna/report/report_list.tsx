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
import { MissingTracking, TrackingKitWidget } from './tracking_kit_widget'

interface ReportListProps {
  readonly bloc: ReportBloc
  readonly top: ReactElement
  readonly onRefresh: () => void
}

/** One line of the page: the heading of a group, or some of its cards side by side. */
type Line = { readonly key: string } & (
  | { readonly heading: string; readonly isFirst: boolean }
  | { readonly reports: readonly ReportModel[] }
)

/** The reports in their groups. What is on the screen comes first, however many there are. */
export function ReportList({ bloc, top, onRefresh }: ReportListProps) {
  const { t } = useTranslation()
  const groups = useBlocState(bloc, (state) => state.groupReports)
  const trackings = useBlocState(bloc, (state) => state.trackings)
  const trackingError = useBlocState(bloc, (state) => state.trackingError)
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

  const count = useCardsInLine()
  const lines = useMemo(() => linesOf(groups, count), [groups, count])
  const renderLine = useCallback(
    ({ item: line }: { readonly item: Line }) =>
      'heading' in line ? (
        <GroupHeading title={line.heading}>{line.isFirst && canRefer && !isGuest && <ReferYourFriends />}</GroupHeading>
      ) : (
        <Cards
          reports={line.reports}
          {...{ count, isMarketplaceEnabled, isGuest, canUpgradePackage, hasTracking, isJustUpgraded }}
        />
      ),
    [count, canRefer, isMarketplaceEnabled, isGuest, canUpgradePackage, hasTracking, isJustUpgraded],
  )

  return (
    <FlatList
      data={lines}
      keyExtractor={({ key }) => key}
      renderItem={renderLine}
      ListHeaderComponent={
        <View style={styles.top}>
          {top}
          {groups.length > 0 && <IntroRow packageName={packageName} />}
          {hasTracking && <TrackingKitWidget trackings={trackings} />}
          {trackingError !== undefined && !hasTracking && (
            <MissingTracking reason={trackingError} onReload={onRefresh} />
          )}
        </View>
      }
      ListEmptyComponent={
        <Text color="textSoft" centred>
          {t('reportPage.noReport')}
        </Text>
      }
      refreshControl={refreshControl}
      contentContainerStyle={styles.content}
      initialNumToRender={6}
      // The lines far below are made while nobody scrolls, so that no frame is late then.
      windowSize={101}
      testID="reportPage_list"
    />
  )
}

interface CardsProps extends Omit<ComponentProps<typeof ReportItemWidget>, 'report'> {
  readonly reports: readonly ReportModel[]
  /** For how many there is room. */
  readonly count: number
}

const Cards = memo(function Cards({ reports, count, ...common }: CardsProps) {
  return (
    <View style={styles.line}>
      {Array.from({ length: count }, (_, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the places stay where they are
        <View key={place} style={styles.place}>
          {reports[place] && <ReportItemWidget report={reports[place]} {...common} />}
        </View>
      ))}
    </View>
  )
})

const GAP = space.s
/** Wider cards would look empty. */
const WIDEST_CARD = 250

function useCardsInLine(): number {
  const { width } = useWindowDimensions()
  const available = Math.min(width, column.maxWidth) - 2 * space.m
  return Math.ceil((available + GAP) / (WIDEST_CARD + GAP))
}

function linesOf(groups: readonly GroupReport[], count: number): readonly Line[] {
  return groups.flatMap(({ groupName, reports }, index): Line[] => [
    { key: `${index}`, heading: groupName ?? '', isFirst: index === 0 },
    ...Array.from({ length: Math.ceil(reports.length / count) }, (_, line) => ({
      key: `${index}-${line}`,
      reports: reports.slice(line * count, (line + 1) * count),
    })),
  ])
}

const styles = StyleSheet.create({
  content: { ...pageContent, gap: GAP, paddingTop: space.s },
  top: { gap: space.m },
  line: { flexDirection: 'row', gap: GAP },
  place: { flex: 1 },
})
