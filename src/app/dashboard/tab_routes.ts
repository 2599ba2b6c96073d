import type { ApiStatus } from '../../api/reply'
import { careController } from '../../features/care/home/care_bloc'
import { careTexts } from '../../features/care/texts'
import { reportController } from '../../features/dna/report/report_bloc'
import { dnaTexts } from '../../features/dna/texts'
import { feedController } from '../../features/feed/feed_bloc'
import { feedTexts } from '../../features/feed/texts'
import { profileTexts } from '../../features/profile/texts'
import { shopController } from '../../features/shop/home/marketplace_bloc'
import { shopTexts } from '../../features/shop/texts'
import { userRepository } from '../../session/user_repository'
import type { DashboardTab } from '../../state/dashboard_tabs'
import type { TabControllers } from '../../state/tab_controllers'
import { type LoadScreen, loadWithTexts } from '../../ui/navigation/routes'

interface Progress {
  readonly status: ApiStatus
}

interface LoadingBloc {
  subscribe(listener: (before: Progress, now: Progress) => void): () => void
}

interface TabRoute {
  readonly screen: LoadScreen<object>
  readonly preload?: (controllers: TabControllers) => LoadingBloc | undefined
}

export const tabRoutes: Readonly<Record<DashboardTab, TabRoute>> = {
  feed: {
    screen: loadWithTexts(() => import('../../features/feed/feed_page').then((file) => file.FeedPage), feedTexts),
    preload: (controllers) => controllers.get(feedController),
  },
  report: {
    screen: loadWithTexts(
      () => import('../../features/dna/report/report_page').then((file) => file.ReportPage),
      dnaTexts,
    ),
    preload: (controllers) => controllers.get(reportController),
  },
  marketplace: {
    screen: loadWithTexts(
      () => import('../../features/shop/home/marketplace_page').then((file) => file.MarketplacePage),
      shopTexts,
    ),
    preload: (controllers) => controllers.get(shopController),
  },
  care: {
    screen: loadWithTexts(() => import('../../features/care/home/care_page').then((file) => file.CarePage), careTexts),
    // Other users see the landing page instead of this tab.
    preload: (controllers) => (userRepository.careMemberId === null ? undefined : controllers.get(careController)),
  },
  subscription: {
    screen: loadWithTexts(
      () => import('../../features/care/subscription/care_setting_page').then((file) => file.CareSettingPage),
      careTexts,
    ),
  },
  profile: {
    screen: loadWithTexts(
      () => import('../../features/profile/profile_tab/profile_page').then((file) => file.ProfilePage),
      profileTexts,
    ),
  },
}
