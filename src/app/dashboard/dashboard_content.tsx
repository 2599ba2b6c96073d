import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { fromLanguageCode } from '../../api/localized_text'
import { BannerClosed, type DashboardBloc, DoNotShowAnnouncementBannerChanged } from '../../state/dashboard_bloc'
import { useBlocState } from '../../ui/bloc_hooks'
import { useLanguage } from '../../ui/texts'
import { colors } from '../../ui/theme'
import { AnnouncementBannerWidget } from './announcement_banner'
import { isBelowBanner, TabPages } from './tab_pages'

export function DashboardContent({ dashboard }: { readonly dashboard: DashboardBloc }) {
  const current = useBlocState(dashboard, (state) => state.currentTab)
  const isBannerLoaded = useBlocState(dashboard, (state) => state.showAnnouncementBanner)
  // Insert the banner only when a tab opens. Otherwise, it would move the content while the user taps on it.
  const [tabOpening, setTabOpening] = useState({ tab: current, isBannerLoaded })
  if (tabOpening.tab !== current) setTabOpening({ tab: current, isBannerLoaded })
  const hasBanner = isBannerLoaded && tabOpening.isBannerLoaded
  const isBannerShown = hasBanner && isBelowBanner(current)
  return (
    <View style={styles.pages} testID={isBannerShown ? 'announcement_banner_container' : undefined}>
      {isBannerShown && <Banner dashboard={dashboard} />}
      <TabPages current={current} hasBanner={hasBanner} />
    </View>
  )
}

function Banner({ dashboard }: { readonly dashboard: DashboardBloc }) {
  const { top } = useSafeAreaInsets()
  const content = useBlocState(dashboard, (state) => state.bannerContent)
  const doNotShowAgain = useBlocState(dashboard, (state) => state.doNotShowAgain)
  const language = useLanguage()
  return (
    <View style={[styles.banner, { paddingTop: top }]}>
      <AnnouncementBannerWidget
        title={fromLanguageCode(content?.title, language)}
        description={fromLanguageCode(content?.description, language)}
        doNotShowAgain={doNotShowAgain}
        onClose={() => dashboard.add(new BannerClosed())}
        onDoNotShowAgainChanged={(value) =>
          dashboard.add(new DoNotShowAnnouncementBannerChanged({ doNotShowAgain: value }))
        }
      />
    </View>
  )
}

const styles = StyleSheet.create({ pages: { flex: 1 }, banner: { backgroundColor: colors.primarySoft } })
